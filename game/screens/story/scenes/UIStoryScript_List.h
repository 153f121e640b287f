/*
 * Declares the log of a scene, a vertical list whose slots each show one ScriptInfo handed over
 * when the log is opened.
 */
#pragma once

#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;

/// One line in the log of a scene.
class UIStoryStript_List_Item : public UIListItemBase {
public:
    // Holds plain text already picked from one column of the conversation table, so an open log
    // does not follow a later change of column.
    class ScriptInfo : public Object {
    public:
        String PortraitImangeKey;
        String Talker;
        String Talk;
    };

    Ref<Label> TMP_Talk;
    Ref<Label> TMP_Talker;
    Ref<Image> Image_Portrait;
    Ref<GameObject> Portrait;
    Ref<GameObject> NoImage;

    void UpdateInfo() override;
};

/// All lines of a scene, those to come too.
class UIStoryScript_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 491;
    static constexpr float SlotStart_Y = -85;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 151.52f;
    static constexpr int ListLine = 1;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
