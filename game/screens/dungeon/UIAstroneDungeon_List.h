#pragma once

#include "engine/math/Color.h"
#include "game/ui/lists/UIListVertical.h"
#include "game/ui/navigation/ScreenTabs.h"

class Image;
class Label;
class Sprite;
class Table_Stage;

/// One stage of a ladder. It is locked until the one before is cleared.
class UIAstroneDungeon_List_Item : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Table_Stage> TableStage;
        Ref<Data_User> DataUser;
    };

    Ref<Label> TMP_Difficulty;
    Ref<Label> TMP_StageName; // may be none
    Ref<Image> Image_Icon;
    List<Ref<Sprite>> Sprites_Icon; // the lock, then those of the ladders
    List<Color> Colors_Difficulty;
    Ref<GameObject> Selected;

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    int _curID = 0; // of the selected stage
    Ref<Info> _info;
};

/// The stages of one ladder.
class UIAstroneDungeon_List : public UIListVertical {
public:
    using TapAstrone = UIAstroneDungeon_List_TapAstrone;

    static constexpr float SlotStart_X = 202;
    static constexpr float SlotStart_Y = -66.7f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 110.8f;
    static constexpr int ListLine = 1;

    static List<Ref<Table_Stage>> GetStages(TapAstrone tab);
    /// The first of a ladder that is not cleared, else its last.
    static Ref<Table_Stage> GetNextStage(TapAstrone tab, const Ref<Data_User>& userData);

    /// Selects the stage to play next. A ladder that is shown already stays as it is, unless `reset` is asked for.
    void CreateList(TapAstrone tab, const Ref<Data_User>& userData, bool reset);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    List<Ref<UIAstroneDungeon_List_Item::Info>> _listInfo;
    TapAstrone _curTap = TapAstrone::None;
    int _curItemIndex = 0;
};
