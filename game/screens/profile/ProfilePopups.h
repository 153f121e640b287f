#pragma once

#include "game/screens/characters/list/UIChangeHero_ListItem.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListVertical.h"

class TextInput;

/// Asks for the player's name; the tutorial opens it too, for the first one.
class UIUserInfo_ChangeName : public UIBase {
public:
    Ref<TextInput> Input;
    Ref<Button> ChangeButton1;
    Ref<Button> ChangeButton2;
    Ref<GameObject> Normal;
    Ref<GameObject> Tutorial;

    void ChangeName();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnFrame() override;

private:
    /// Empty during a tutorial, where the player has none yet to speak of.
    String PresentName() const;
    /// The key of the text that tells what is wrong with a name, or none.
    String FindFault(const String& name) const;
    void ShowPlaceholder();
    void OnAccepted();

    Ref<PendingRequest> _request = New<PendingRequest>();
};

/// The characters from which the profile's portrait is picked.
class UIChangeHero_List : public UIListVertical {
public:
    using SelectInfo = UIChangeHero_List_SelectInfo;

    static constexpr float SlotStart_X = 104.8f;
    static constexpr float SlotStart_Y = -92.8f;
    static constexpr float SlotSpace_X = 98;
    static constexpr float SlotSpace_Y = 100;
    static constexpr int ListLine = 6;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void Select(int id);
    void Confirm();

    int _curSelId = 0;
    List<Ref<SelectInfo>> _choices;
    Ref<PendingRequest> _request = New<PendingRequest>();
};

class UIChangeHero_Button_Change : public SendButton<UIChangeHero_Button_Change, MessageID::Request_HeroChange_Change> {
};
