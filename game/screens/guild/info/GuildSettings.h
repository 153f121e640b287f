#pragma once

#include "game/screens/guild/GuildParts.h"
#include "game/ui/base/UIBase.h"

class TextInput;

/// The owner's panel for the terms of joining.
class UIGuild_GuildInfo_Setting : public UIBase {
public:
    Ref<Label> SettingJoinShape;
    Ref<Label> SettingJoinLimit;
    Ref<Button> ButtonPreJoinShape;
    Ref<Button> ButtonNextJoinShape;
    Ref<Button> ButtonPreJoinLimit;
    Ref<Button> ButtonNextJoinLimit;
    Ref<Button> ButtonSaveSetting;
    Ref<GameObject> ModifySetting; // what opens the panel; it comes back when this closes

    void SetInfo(const Ref<Data_Guild>& data);
    void OnClickShapePreButton();
    void OnClickShapeNextButton();
    void OnClickLimitPreButton();
    void OnClickLimitNextButton();
    void OnClickSaveSetting();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Data_Guild> _data;
    Ref<GuildSelector> _shape = GuildSelector::OfShapes();
    Ref<GuildSelector> _limit = GuildSelector::OfLimits();
    bool _isSaving = false; // and the input is locked
};

/// Where the owner rewrites the guild's introduction or its notice.
class UIGuild_Popup_Change : public UIBase {
public:
    enum class ChangeType { Message, Notice };

    class ChangeInfo : public Object {
    public:
        Ref<Data_Guild> Data;
        ChangeType Type = ChangeType::Message;
    };

    Ref<Label> Title;
    Ref<Label> Text;
    Ref<TextInput> Input;
    Ref<Button> ButtonChange;
    Ref<Button> ButtonCancel;

    void OnClickChange();
    void OnClickCancel();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const Ref<ChangeInfo>& info);

    Ref<ChangeInfo> _info;
};
