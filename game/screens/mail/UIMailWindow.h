/*
 * Declares the mail window, which requests the mails, and the button that receives them all. They
 * do not know each other: the button's click goes out as `Call_Post_AllReceive`, which
 * `UIMailMessageList` carries out.
 */
#pragma once

#include "game/ui/controls/SendButton.h"

class UICommonIllustImage;
class UICommonSpeechNPC;

/// The mail box. It asks for the mails when it opens, and again whenever there may be new ones.
class UIMailWindow : public UIBase {
public:
    Ref<UICommonSpeechNPC> NPC;
    Ref<UICommonIllustImage> NPCIllust;

protected:
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnFocus(bool focused) override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void RequestMails();
};

class UIMail_Button_AllReceive : public SendButton<UIMail_Button_AllReceive, MessageID::Call_Post_AllReceive> {
public:
    // The button's two looks. `ShowEnabled` switches one on and the other off, so they do not show
    // together.
    Ref<GameObject> Enable;
    Ref<GameObject> Disable;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowEnabled(bool isEnabled);
};
