#pragma once

#include "game/screens/guild/GuildParts.h"
#include "game/ui/controls/UIButtonBase.h"

class TextInput;
class UIMaterialImage;
class UIMaterialString;

/// The form for founding a guild. It closes as soon as the player is in one.
class UIGuild_Create : public UIBase {
public:
    Ref<TextInput> GuildName;
    Ref<TextInput> GuildIntroduction;
    Ref<TextInput> GuildNotice;
    Ref<Label> GuildNameNoticeExpl;
    Ref<Label> GuildIntroductionExpl;
    Ref<Label> GuildNoticeExpl;
    Ref<Button> CreateButton;
    Ref<Button> NextShapeButton;
    Ref<Button> PreShapeButton;
    Ref<Button> NextLimitButton;
    Ref<Button> PreLimitButton;
    Ref<Label> Shape;
    Ref<Label> Limit;
    Ref<UIMaterialString> CreateGoldCost;
    Ref<UIMaterialImage> CreateButtonBack;

    void OnClickCreate();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void ShowHints();
    /// The key of the text that tells what is wrong with the form, or none.
    String FindFault(const Ref<Network::GuildPacket_Create::Request_Create>& form) const;
    void OnJoined(const Ref<Data_Guild>& guild);

    Ref<GuildSelector> _shape = GuildSelector::OfShapes();
    Ref<GuildSelector> _limit = GuildSelector::OfLimits();
    bool _closing = false;
};

/// Opens that form for a player who has come far enough.
class UIGuild_Button_UnJoinedTab : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// The level limits to leaf through, on their own and without a sound.
class UIGuild_JoinLimit : public UIBase {
public:
    Ref<Button> PreButton;
    Ref<Button> NextButton;
    Ref<Label> LimitText;

    void SetText(int index);
    void MoveLimitPre();
    void MoveLimitNext();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;

private:
    Ref<GuildSelector> _limit = GuildSelector::OfLimits();
};
