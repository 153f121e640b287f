#pragma once

#include "game/screens/collection/UICollection_SlotSorvel.h"
#include "game/tables/Type_Affiliation.h"
#include "game/ui/lists/UIListVertical.h"

class UICommonGachaCharacterProduction;

/// The album of every character of the game. It presents what its slots have claimed, and tells the character view
/// above it who comes next.
class UICollection_ListSorvel : public UIListVertical {
public:
    static constexpr float SlotStart_X = 490;
    static constexpr float SlotStart_Y = -73;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 245;
    static constexpr int ListLine = 1;

    Ref<Label> TMP_Count; // owned and listed
    Ref<UICommonGachaCharacterProduction> Production;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    static constexpr int _rowCount = 5; // slots to a row

    void SetListInfo();
    void SortList();
    void CreateSlots();

    void NextSorvel(const Ref<Data_Character_Zovurari>& shown);
    void PrevSorvel(const Ref<Data_Character_Zovurari>& shown);
    void ShowNeighbour(const Ref<Data_Character_Zovurari>& shown, int step);

    void PresentRecruit(int characterID);
    void PresentDiamonds(int balance);

    Type_Affiliation _curFilterType = Type_Affiliation::None;
    bool _isLess = true;
    int _preDiaCount = 0; // an answer comes a frame before the update that it brings about
    List<Ref<UICollection_SlotSorvel::SorvelInfo>> _listSorvel;
};

/// One row of the album.
class UICollection_List_ItemLayOut : public UIListItemBase {
public:
    List<Ref<UICollection_SlotSorvel>> Slots;

    void UpdateInfo() override;
};
