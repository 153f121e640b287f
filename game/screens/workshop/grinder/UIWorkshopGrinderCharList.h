#pragma once

#include "game/ui/lists/UIListVertical.h"

class Data_Character_Zovurari;
class Label;
class UICommonRewardSlot;

/// A character's spare copies, less those that lie in the grinder.
class UIWorkshopGrinderCharListSlot : public UIListItemBase {
public:
    class Info : public Object {
    public:
        bool Selection = false; // the number input is about this one
        int SelectedCount = 0;
        Ref<Data_Character_Zovurari> ZovurariData;
    };

    Ref<GameObject> SelectWindow;
    Ref<UICommonRewardSlot> CharacterSlot;
    Ref<Label> ValueText;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// The characters that can be ground.
class UIWorkshopGrinderCharList : public UIListVertical {
public:
    static constexpr float SlotStart_X = 80;
    static constexpr float SlotStart_Y = -85;
    static constexpr float SlotSpace_X = 145;
    static constexpr float SlotSpace_Y = 155;
    static constexpr int ListLine = 4;

    Ref<GameObject> EmptyNotice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateCharacterList();
    void Highlight(const Ref<Data_Character_Zovurari>& character);
    void SetSelectedCount(const Ref<Data_Character_Zovurari>& character, int count);

    bool _updateList = true; // off during a grind, whose outcome the machine is to tell
    List<Ref<UIWorkshopGrinderCharListSlot::Info>> _slotInfos;
};
