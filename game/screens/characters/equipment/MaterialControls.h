#pragma once

#include "game/player/Data_User.h"
#include "game/screens/characters/equipment/MaterialChoice.h"
#include "game/ui/controls/UIButtonBase.h"

// The controls with which materials are chosen, for enhancing and for enchanting alike.

class Image;
class Label;
class UIMaterialImage;
class UIMaterialString;

/// A part that keeps the choice, and draws itself anew whenever that or the player's data changes.
template <class Base>
class ChoosesMaterials : public Base {
protected:
    explicit ChoosesMaterials(MaterialChoice::Work work) : _choice(New<MaterialChoice>(work)) {}

    void AddMessageListener() override {
        Base::AddMessageListener();
        this->AddListener(_choice->Messages());
        this->AddListener(MessageID::Event_CharacterInfo_UserData);
    }

    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override {
        Base::OnMessage(msgID, sender, data);
        if (msgID == MessageID::Event_CharacterInfo_UserData) this->_userData = data.As<Data_User>();
        if (msgID == _choice->GetSteps().tried && _choice->Equipment) OnTried();
        if (!_choice->Follow(msgID, data)) return;
        OnChoice();
        UpdateUserData(this->_userData);
    }

    void UpdateUserData(const Ref<Data_User>& userData) override {
        if (userData && _choice->Equipment && !_choice->IsWaiting()) UpdateInfo();
    }

    /// The try has been asked for; the materials are dropped right after.
    virtual void OnTried() {}
    /// After each change, also while a result is awaited.
    virtual void OnChoice() {}
    /// The player's data and the equipment are there.
    virtual void UpdateInfo() {}

    Ref<MaterialChoice> _choice;
};

class MaterialView : public ChoosesMaterials<UIBase> {
protected:
    explicit MaterialView(MaterialChoice::Work work) : ChoosesMaterials(work) {}
};

class MaterialButton : public ChoosesMaterials<UIButtonBase> {
protected:
    explicit MaterialButton(MaterialChoice::Work work) : ChoosesMaterials(work) {}
};

/// Shows the chance, and accepts the units that the player can pay for.
class MaterialRatePanel : public MaterialView {
public:
    Ref<Label> TotalRate;

protected:
    explicit MaterialRatePanel(MaterialChoice::Work work) : MaterialView(work) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;

private:
    bool CheckGold(int selectedItemID, int count);
};

/// One material. The `HoldRepeat` of its template calls `OnPointerDown` and `SelectionItem`.
class MaterialItemButton : public MaterialButton {
public:
    int ItemID = 0;
    Ref<Image> Icon;
    Ref<Label> Rate;
    Ref<UIMaterialString> Count; // held and not chosen

    void OnPointerDown();
    /// Proposes one more unit.
    void SelectionItem();

protected:
    explicit MaterialItemButton(MaterialChoice::Work work) : MaterialButton(work) {}

    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickAudio() override;
    void OnChoice() override;
    void UpdateInfo() override;

    virtual bool IsUsable() const;

private:
    int CountLeft() const;

    bool _maxRate = false;
};

/// Shows the price, and asks for the try.
class MaterialTryButton : public MaterialButton {
public:
    Ref<UIMaterialString> GoldValue;
    Ref<UIMaterialImage> GoldButtonImage;
    Ref<GameObject> Disable;

protected:
    /// The text of that key answers a tap while no material is chosen.
    MaterialTryButton(MaterialChoice::Work work, const String& emptyKey) : MaterialButton(work), _emptyKey(emptyKey) {}

    void OnClickImpl() override;
    void UpdateInfo() override;

private:
    String _emptyKey;
};

class MaterialCancelButton : public MaterialButton {
public:
    Ref<GameObject> Window; // all that is seen; shown while something is chosen

protected:
    explicit MaterialCancelButton(MaterialChoice::Work work) : MaterialButton(work) {}

    void AwakeImpl() override;
    void OnClickImpl() override;
    void OnChoice() override;
};
