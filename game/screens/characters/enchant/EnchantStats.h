#pragma once

#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

// The two panels that compare the selected enchant with the one that it would replace.

class Data_Equipment;
class Label;
class Table_Enchant;

class UICharacterInfo_Equipment_Enchant_StatInfo : public Component {
public:
    Ref<Label> StatName;
    Ref<Label> StatValue;

    void Set(Type_Attribution attribution, int statValue);
    void Reset();
};

class EnchantStatPanel : public MessageListener {
public:
    List<Ref<UICharacterInfo_Equipment_Enchant_StatInfo>> StatInfos;

    /// None empties the panel.
    void SetEncantInfo(const Ref<Table_Enchant>& enchantData);
};

class UICharacterInfo_Equipment_Enchant_SelectedInfo : public EnchantStatPanel {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UICharacterInfo_Equipment_Enchant_AppliedInfo : public EnchantStatPanel {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Data_Equipment> _currentEquipment;
    Ref<Table_Enchant> _currentEnchantData; // the selected one
};
