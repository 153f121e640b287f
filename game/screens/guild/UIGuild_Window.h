#pragma once

#include "game/ui/base/UIBase.h"

class Data_Guild;
class UIGuild_ListHistory;

namespace Network {
class GuildPacket_Base;
class GuildPacket_LogIn;
} // namespace Network

/// The one way into the guild. It signs the player in and shows the own guild, or else the search for one; from then
/// on it follows the server's pushes.
class UIGuild_Window : public UIBase {
public:
    Ref<GameObject> JoinedTab;
    Ref<GameObject> UnJoinedTab;
    Ref<GameObject> Unreachable; // in the place of both, when the sign-in has failed
    Ref<UIGuild_ListHistory> HistoryList;

    /// None shows the search.
    void SetGuildTap(const Ref<Data_Guild>& guild);
    /// Closes the window if the guild no longer lists the player.
    void KickCheck(const Ref<Data_Guild>& guild);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnFrame() override;

private:
    void SignIn();
    void OnAnswer(const Ref<Network::GuildPacket_Base>& packet);
    void OnSignedIn(const Ref<Network::GuildPacket_LogIn>& packet);
    void OnFailure(const Ref<Network::GuildPacket_Base>& packet);
    void OnGuildPushed(const Ref<Data_Guild>& guild);
    void ReturnToRequests(const Ref<Data_Guild>& guild);
    bool IsInFront() const;

    bool _isLeaveCheck = false; // the player's own leaving is under way
    // After a battle the requests are opened again, once the guild is known.
    bool _isEndRequest = false;
    int _requestPlayIndex = 0;
    // Each waits until nothing lies over the window: the stack closes only what is on top.
    bool _closeIsDue = false;
    bool _guideIsDue = false;
};
