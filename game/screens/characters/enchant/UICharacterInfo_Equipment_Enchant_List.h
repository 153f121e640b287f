#pragma once

#include "game/ui/lists/UIListVertical.h"

class Data_Equipment;
class Image;
class Label;
class Table_Enchant;

class UICharacterInfo_Equipment_Enchant_ListItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Table_Enchant> EnchantTableData;
        bool Selected = false;
        bool Applied = false; // on the equipment
        bool Unacquired = true;
    };

    Ref<GameObject> Unacquired;
    Ref<GameObject> Normal;
    Ref<GameObject> Applied;
    Ref<GameObject> Selected;
    Ref<Image> Icon;
    List<Ref<Label>> EncantNames; // one on each face

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
};

/// The enchants of one type that fit the equipment, the owned ones first.
class UICharacterInfo_Equipment_Enchant_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 243.8f;
    static constexpr float SlotStart_Y = -30.6f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 50;
    static constexpr int ListLine = 1;

    int EnchantType = 1; // 1 for the head, 2 for the tail
    Ref<GameObject> EmptyNotice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateEncahnts(const Ref<Data_Equipment>& equipment);
    void UpdateMarks();

    Ref<Data_Equipment> _currentEquipment;
    Ref<Table_Enchant> _currentEnchantData; // selected, in this list or in the other
    List<Ref<UICharacterInfo_Equipment_Enchant_ListItem::Info>> _slotInfos;
};
