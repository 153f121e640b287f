#pragma once

#include "game/screens/collection/view/UICollection_CharacterInfo.h"
#include "game/ui/controls/ChoiceButton.h"

class UICollection_CharacterInfo_Button_Tap : public SelectionTab {
public:
    UICollection_CharacterInfoTap::Tap Tap{};

    UICollection_CharacterInfo_Button_Tap() : SelectionTab(MessageID::Event_CollectionCharacterInfo_ChangedTap) {}

protected:
    Any GetChoice() const override;
};

/// Asks whoever has opened the view for another character. An empty group of the custom gacha hides it.
class CollectionPagingButton : public CollectionButton {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UICollection_CharacterInfo_Button_Left : public CollectionPagingButton {
protected:
    void OnClickImpl() override;
};

class UICollection_CharacterInfo_Button_Right : public CollectionPagingButton {
protected:
    void OnClickImpl() override;
};

/// Chooses the character for the custom gacha, and shows only when that has opened the view.
class UICollection_CharacterInfo_Button_CustomGacha : public CollectionButton {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;
    void OnClickImpl() override;

private:
    bool _customGacha = false;
};

/// Leads to the characters' stories, from one that is owned.
class UICollection_CharacterInfo_Button_Story : public CollectionButton {
public:
    Ref<GameObject> Dim;

protected:
    void UpdateInfo() override;
    void OnClickImpl() override;
};

/// Plays the character's lines, one for each tap.
class UICollection_CharacterInfo_Button_Voice : public CollectionButton {
protected:
    void OnCharacter() override;
    void OnClickImpl() override;

private:
    int _index = 0;
    List<String> _voices;
};
