#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"

class Data_Character_Zovurari;
class Table_Character;
class Table_Gacha_custom_group;

/// The card of one group. Its object also has a `UIGachaReward_Slot`, which draws the character.
class UIGacha_CustomPopup_Button_Slot : public UIButtonBase {
public:
    int GroupID = 0; // its place among the popup's groups
    Ref<GameObject> Disable;
    Ref<GameObject> Window;
    List<Ref<GameObject>> GradeFx; // for the grades 3, 4 and 5
    Ref<GameObject> ShineFx;

    void Set(int groupID, const Ref<Table_Character>& characterTable, bool disable);

protected:
    void OnClickImpl() override;
};

class UIGacha_CustomPopup_Button_Close : public SendButton<UIGacha_CustomPopup_Button_Close, MessageID::Call_UI_Pop> {};

/// The groups of a custom gacha, each shown by its first character. A card opens that character's page of the
/// collection, where the player pages through the groups and confirms one.
class UIGacha_CustomPopup : public UIBase {
public:
    List<Ref<UIGacha_CustomPopup_Button_Slot>> Characters;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowGroups(int gachaID);
    void OpenGroup(int index);
    void TurnPage(int step);

    /// Gives the group's first character: the player's own, or else one from the table.
    Ref<Data_Character_Zovurari> Select(int index);
    void Confirm();

    int _customGachaID = 0;
    List<Ref<Table_Gacha_custom_group>> _checkGroups;
    int _currentIndex = 0;
    Ref<Table_Gacha_custom_group> _selectionGroupTable;
    bool _selectionCharacter = false; // the server has taken the choice
    Ref<PendingRequest> _choice = New<PendingRequest>();
};
