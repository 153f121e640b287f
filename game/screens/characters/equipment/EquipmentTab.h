#pragma once

#include "game/screens/characters/equipment/MaterialControls.h"
#include "game/ui/base/PendingRequest.h"

// The page of a character's two pieces of equipment. One is selected, by `..._Click_Equipment`; every part follows
// that.

class Sprite;

/// Selects the first piece of each character, and sends the request for an enhancement.
class UICharacterInfo_Equipment : public MaterialView {
public:
    Ref<Label> EquipmentName;

    UICharacterInfo_Equipment() : MaterialView(MaterialChoice::Work::Enhance) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnTried() override;
    void UpdateInfo() override;

private:
    Ref<PendingRequest> _request = New<PendingRequest>();
};

/// A piece's picture. On the page it is also the button that selects the piece.
class UICharacterInfo_Equipment_Slot : public UIButtonBase {
public:
    int Index = 0;
    Ref<Image> Icon;
    Ref<Image> Frame; // may be none
    Ref<Label> Level;
    Ref<GameObject> Selection;
    List<Ref<Sprite>> SlotEquipmentGradeImages;

    static Ref<Sprite> IconOf(const Ref<Data_Equipment>& equipment);
    /// The last of the frames serves all higher levels.
    static Ref<Sprite> FrameOf(const Ref<Data_Equipment>& equipment, const List<Ref<Sprite>>& frames);

    void SetInfo(const Ref<Data_Equipment>& equipment);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void UpdateInfo();

    Ref<Data_Equipment> _currentEquipment;
    Ref<Data_Equipment> _selectedEquipment;
};

/// The names of the selected piece's enchants, and whether its owner may enchant yet.
class UICharacterInfo_Equipment_Enchant : public UIBase {
public:
    Ref<Label> Prefix;
    Ref<Label> Suffix;
    Ref<Label> AwakenLimitInfoText;
    Ref<GameObject> Enable;
    Ref<GameObject> Disable;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateInfo();

    Ref<Data_Equipment> _currentEquipment;
};

class UICharacterInfo_Equipment_Button_Enchant : public UIButtonBase {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Ref<Data_Equipment> _currentEquipmentData;
};
