#pragma once

#include "game/core/GameTypes.h"
#include "game/core/Type_Navigation.h"
#include "game/core/bus/MessageListener.h"
#include "game/ui/navigation/ScreenTabs.h"

class Data_User;
class Msg_DeliveryData;
class Msg_NavigationGotoTutorial;
class Msg_NavigationGotoUnlockContents;

/// Takes the player from any screen of any scene to a place in the lobby scene, or tells why not.
///
/// A request closes the curtain. Behind it the move is checked again and the target's messages are posted, and the
/// curtain opens when the awaited screen has been shown, or when the move is dropped after all.
class NavigationController : public MessageListener {
public:
    class NavigationInfo : public Object {
    public:
        explicit NavigationInfo(const String& windowName);
        NavigationInfo(const String& windowName, Type_Contents lockCheckContents);

        /// While this screen is shown, the player is already there.
        String WindowName;
        Type_Contents LockCheckContents;

        /// The first opens the window; the others are sent when that has been made.
        List<Ref<Msg_DeliveryData>> AddMessageInfos;

        /// The curtain waits for this screen. Without one, the target is reached in plain view.
        String ShowCheckUIName = "";

        void AddMessage(MessageID messageID, const Any& obj);
        void SetShowCheckUIName(const String& uiName);

        /// Gives the first such message a new payload, also one that is delayed.
        void SetMessage(MessageID messageID, const Any& obj);

        /// Of all the screens that the messages open.
        List<String> GetWindowNames() const;
    };

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // In NavigationController_Table.cpp.
    void BuildTable();

    /// With `nickName` the target never counts as reached, and so can lead to another tab of the screen that is shown.
    void SetNavigationInfo(Type_Navigation navigation, const String& uiName, const String& checkUIName, bool nickName,
                           Type_Contents content);
    void AddNavigationInfo(Type_Navigation navigation, MessageID messageID, const Any& obj);

    // The checks. Each tells the player its reason, if there is one to tell.
    bool IsMoveEnable(Type_Navigation navigation);
    bool IsOnTab(Type_Navigation navigation) const;
    bool IsAt(const String& windowName) const;
    bool IsInLobbyScene() const;
    bool MayEnterWorld(int id);
    bool MayUse(Type_Contents content);
    bool MayTrade(Type_Navigation navigation);
    bool CheckWorldLimit(int id); // true when it may not be entered

    void ShowChangeAction(Type_Navigation navigation, MessageID messageID, const Any& data);
    void UnlockHere(const Ref<Msg_NavigationGotoUnlockContents>& request);
    void Goto();
    void Goto(Type_Navigation navigation, int value);
    void PrepareUnlock(const Ref<Msg_NavigationGotoUnlockContents>& request);
    void PrepareTutorial(const Ref<Msg_NavigationGotoTutorial>& request);
    void ChooseCharacter(Type_Navigation navigation, int value);
    void Deliver(const Ref<NavigationInfo>& target);
    void Post(const List<Ref<Msg_DeliveryData>>& messages);
    void Complete(const String& shownName);
    void Drop();
    void OpenCurtainIfIdle();

    void SendMessageInfo();

    /// Posts the pending messages as a move of their own.
    void Move();

    bool _messageInfoSend = true;
    String _currentSceneName = "";
    String _preUIName = "";
    String _currentUIName = "";

    // The request that waits for the curtain.
    MessageID _messageID = MessageID::None;
    Any _messageData;

    Ref<Data_User> _userData;
    Map<MessageID, Any> _messageInfos; // pending until the navigation has ended
    UICharacterInfoTap_Tap _zovurariInfoTap = UICharacterInfoTap_Tap::None;
    Ref<NavigationInfo> _currentNavigationInfo; // the target whose screen is awaited
    Map<Type_Navigation, Ref<NavigationInfo>> _navigationeInfos;
    bool _holdsCurtain = false;
};
