#pragma once

#include "game/core/bus/MessageListener.h"

class Animator;

/// The title's opening, which plays once in a run, and its closing after the login, with which the object ends.
class Intro_Title : public MessageListener {
public:
    Ref<Animator> TitleStart;
    Ref<Animator> TitleEnd;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void Open();
    Task PlayOpening();
    void PlayClosing();
    void HideAll();

    bool _next = false; // the closing has begun
};
