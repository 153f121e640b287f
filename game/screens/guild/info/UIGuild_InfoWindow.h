#pragma once

#include "game/screens/guild/info/GuildSettings.h"

class Image;
class UIGuild_ListMember;
class UIGuild_ListWaiting;
class UIProgressBarBase;

/// One guild in full, with all that the player may do there. `Event_Guild_Popup` brings it the player's own guild, or
/// the id of another, which it then asks the server for.
class UIGuild_InfoWindow : public UIBase {
public:
    Ref<GameObject> MainWindow; // hidden until there is a guild to show

    Ref<Label> GuildName;
    Ref<Label> GuildIntroduction;
    Ref<Label> GuildNotice;
    Ref<Label> GuildLevel;
    Ref<Label> GuildExt; // the experience
    Ref<UIProgressBarBase> ExpProgress;
    Ref<Label> GuildMemberStatus;
    Ref<Label> JoinShape;
    Ref<Label> JoinLimit;
    Ref<Label> OwnerName;
    Ref<Label> OwnerLevel;
    Ref<Label> OwnerPower;
    Ref<Image> OwnerPortrait;

    // The two lists take turns.
    Ref<GameObject> GuildMember;
    Ref<GameObject> WaitingConfirm;
    Ref<GameObject> WaitingConfirmCancel;
    Ref<GameObject> MembersChosen; // the lit faces of their tabs
    Ref<GameObject> ApplicantsChosen;
    Ref<UIGuild_ListMember> MemberList;
    Ref<UIGuild_ListWaiting> WaitingList;
    Ref<Button> ButtonGuildMember;
    Ref<Button> ButtonWaitingConfirm;
    Ref<Button> ButtonWaitingConfirmCancel;

    // What is shown depends on the player's role.
    Ref<GameObject> ConfirmWaiting;
    Ref<GameObject> ModifyGuildSetting;
    Ref<GameObject> ModifyNotice;
    Ref<GameObject> ModifyMessage;
    Ref<GameObject> ModifySetting;
    Ref<GameObject> DeleteGuild;
    Ref<GameObject> SecessionGuild;
    Ref<GameObject> ApplyJoin;
    Ref<GameObject> CancelJoin;

    Ref<GameObject> InfoSetting;
    Ref<GameObject> SaveSetting; // the panel's affair

    Ref<Button> ButtonDeleteGuild;
    Ref<Button> ButtonSecessionGuild;
    Ref<Button> ButtonModifyMessage;
    Ref<Button> ButtonModifyNotice;
    Ref<Button> ButtonAllReject;
    Ref<Button> ButtonModiySetting;
    Ref<Button> ButtonApplyJoin;
    Ref<Button> ButtonCancelJoin;

    void SetGuildInfo(bool isJoined);
    bool MemberCheck() const;
    void KickCheck();
    /// Refuses the first applicant; the others follow one by one.
    void AllReject();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnOwnGuild(const Ref<Data_Guild>& guild);
    bool IsAboutThis(const Ref<Network::GuildPacket_Base>& packet) const;
    void AskAgainAfter(const Ref<Network::GuildPacket_Base>& ended);
    void OnAnswer(const Ref<Network::GuildPacket_Base>& packet);
    void OnFailure(const Ref<Network::GuildPacket_Base>& packet, bool wasRefused);
    void ShowOwner();
    void ShowActions(bool isJoined);
    void ShowApplicants(bool shown);
    void GoOnRejecting();
    void Close();
    void OpenEditor(UIGuild_Popup_Change::ChangeType type);

    void OnClickWaitingConfirm();
    void OnClickGuildMember();
    void OnClickDeleteGuild();
    void OnClickSecession();
    void OnClickAllReject();
    void OnClickModifySetting();
    void OnClickModifyNotice();
    void OnClickModifyMessage();
    void OnClickApplyJoin();
    void OnClickCancelJoin();

    String _guildID; // of the guild that is shown or has been asked for
    Ref<Data_Guild> _data;
    bool _closing = false;

    bool _isKicking = false; // all applicants are being refused, one at a time
    List<String> _doneWith;  // those of them whose refusal has been answered
};
