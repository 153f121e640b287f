#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class Button;
class Image;
class Label;
class ScrollView;
class SizeFitter;
class TextInput;

namespace Network {
class GuildHistoryInfo;
}

/// The words and the age of one entry.
class UIGuild_HistoryInfo : public MessageListener {
public:
    Ref<Label> Text_History;
    Ref<Label> TMP_LastTime;
    Ref<SizeFitter> SizeFilter; // with one, the height follows the text
    Ref<Transform> TargetTransform;

    void SetHistoryLastTime(const String& text);
    void SetHistoryContent(const String& text);
    /// The height.
    float GetSizeOfFilter();
};

/// Something that has happened in the guild, or a line of its chat.
class UIGuild_List_ItemHistory : public MessageListener {
public:
    class GuildHistoryInfo : public Object {
    public:
        Ref<Network::GuildHistoryInfo> HistoryInfo;
        Ref<Data_User> UserData; // tells the player's own lines
    };

    // One of these is shown.
    Ref<GameObject> Friend;
    Ref<GameObject> Player;
    Ref<GameObject> Negative;
    Ref<GameObject> Positive;
    List<Ref<UIGuild_HistoryInfo>> HistoryInfos; // theirs, in that order

    List<Ref<Image>> Image_Portrait;
    Ref<Transform> PositionTransform; // what a line of chat keeps at the top of its row

    void SetHistoryInfo(const Ref<GuildHistoryInfo>& entry);

private:
    Ref<GameObject> ChooseView() const;
    void ShowSpeaker(float rowHeight);

    Ref<GuildHistoryInfo> _info;
};

/// The guild's log and its chat in one column, the newest at the bottom. The player's own lines too appear only when
/// the server sends them back.
class UIGuild_ListHistory : public UIBase {
public:
    Ref<TextInput> Input_Chat;
    Ref<Button> Button_Send;
    Ref<GameObject> TargetContent;
    Template SlotPrefeb;

    void SetUserInfo(const Ref<Data_User>& info);
    void ClearHistory();
    void OnClickSend();
    void OnSubmit();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetHistoryList(const List<Ref<Network::GuildHistoryInfo>>& entries);
    void AddHistorySlot(const Ref<Network::GuildHistoryInfo>& entry);

    Ref<ScrollView> _scrollView;
};
