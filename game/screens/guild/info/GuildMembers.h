/*
 * Declares the two lists of the guild window, members and applicants, with their row classes and
 * the owner's panel for one member. Each list hands its data to Refill, and a row reads its share
 * back in UpdateInfo, so the type given to Refill and the type the row casts to must change
 * together. Rows and panel keep a reference to the member they show, which their button handlers
 * use later.
 */
#pragma once

#include "engine/math/Color.h"
#include "game/ui/lists/UIListVertical.h"

class Data_Guild;
class Data_GuildUser;
class Image;
class Label;

namespace Network {
class GuildPacket_Base;
}

class UIGuild_List_ItemMember : public UIListItemBase {
public:
    // What one row needs to draw itself and to open the panel. The list makes new records on each
    // SetMemberList, so grade and rights are as fresh as that call; the member behind Data is
    // shared, not copied.
    class Info_GuildMember : public Object {
    public:
        // Decides the row's place in the list and which mark it shows.
        enum class GuildGrade { Normal, SubOwner, Onwer };

        Ref<Data_GuildUser> Data;
        GuildGrade Grade = GuildGrade::Normal;
        // The viewer's id, not the member's; the row compares the two to find out whether it shows
        // the player himself.
        String MyID;
        bool ModifyAble = false; // the player owns the guild
    };

    List<Color> TextColor; // of the player's own name, and of the others
    Ref<Image> Portrait;
    Ref<Label> Name;
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<Label> Contribution;
    Ref<Label> LastTime;
    Ref<GameObject> OwnerMark;
    Ref<GameObject> SubOwnerMark;
    Ref<GameObject> Modify;
    // The leading :: names the global Button type, even where a member called Button hides it
    // inside the class.
    Ref<::Button> ButtonModify;

    void UpdateInfo() override;
    void OnClickModify();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // Null until the first UpdateInfo, which OnMessage checks for.
    Ref<Info_GuildMember> _info;
};

/// The guild's members, the owner first.
class UIGuild_ListMember : public UIListVertical {
public:
    // These five go to Refill as start, spacing and ListLine. The applicants' list has a start and
    // spacing of its own.
    static constexpr float SlotStart_X = 225;
    static constexpr float SlotStart_Y = -52.9f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 100;
    static constexpr int ListLine = 1;

    Ref<GameObject> MemberSetting; // with a `UIGuild_MemberSetting`

    void SetMemberList(const Ref<Data_Guild>& data, const String& myID);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // The guild of the last SetMemberList, kept so that the panel can look up whether the chosen
    // member is a manager.
    Ref<Data_Guild> _data;
};

/// What the owner can do to one member.
class UIGuild_MemberSetting : public UIBase {
public:
    Ref<Label> Name;
    Ref<Label> Contribution;
    Ref<Label> Position;
    Ref<GameObject> MendateOwner;
    Ref<GameObject> MendateSubOwner;
    Ref<GameObject> Demote;
    Ref<Button> ButtonBack;
    Ref<Button> ButtonExit;
    Ref<Button> ButtonExile;
    Ref<Button> ButtonMendateOwner;
    Ref<Button> ButtonMendateSubOwner;
    Ref<Button> ButtonDemote;

    void SetMemberInfo(const Ref<Data_GuildUser>& info, const Ref<Data_Guild>& data);
    void OnClickExit();
    void OnClickMendateOwner();
    void OnClickMendateSubOwner();
    void OnClickMendateDemote();
    void OnClickExile();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // Shared by the four actions, which differ only in their texts and in the packet. The packet
    // comes in without a target; this puts in the member's id.
    void Confirm(const String& titleKey, const String& warningKey, const Ref<Network::GuildPacket_Base>& request);

    // Set by SetMemberInfo, which must run before one of the action buttons is used.
    Ref<Data_GuildUser> _info;
};

// One applicant, with buttons to accept or reject. It listens for no messages of its own.
class UIGuild_List_ItemWaiting : public UIListItemBase {
public:
    Ref<Image> Portrait;
    Ref<Label> Name;
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<::Button> ButtonAccept;
    Ref<::Button> ButtonReject;

    void UpdateInfo() override;
    void OnClickAccept();
    void OnClickReject();

protected:
    void AddMessageListener() override;

private:
    // Set by UpdateInfo; both buttons take the applicant's id from it.
    Ref<Data_GuildUser> _info;
};

/// Those who have applied and wait for an answer.
class UIGuild_ListWaiting : public UIListVertical {
public:
    static constexpr float SlotStart_X = 225;
    static constexpr float SlotStart_Y = -81;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 149;
    static constexpr int ListLine = 1;

    Ref<Label> WaitingCount;

    void SetWaitingList(const Ref<Data_Guild>& data);
};
