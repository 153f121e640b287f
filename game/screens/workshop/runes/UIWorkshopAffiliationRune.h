#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Data_Affiliation_Rune;
class Image;
class Sprite;

/// The picture of a rune. On the board a tap selects it.
class UIWorkshopAffiliationRune : public UIButtonBase {
public:
    Ref<Image> Back;
    Ref<Image> Icon;
    Ref<GameObject> Selection;
    List<Ref<Sprite>> RuneBackSprites; // the normal one, and that of the last level

    /// What it gives at its level: "Attack +12".
    static String Describe(const Ref<Data_Affiliation_Rune>& rune);

    Ref<Data_Affiliation_Rune> RuneData() const;

    void Set(const Ref<Data_Affiliation_Rune>& rune, bool forceNormalSprite);
    void UpdateInfo(bool forceNormalSprite);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Ref<Data_Affiliation_Rune> _runeData;
};
