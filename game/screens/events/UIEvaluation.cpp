/*
 * Asks for a store review and closes, with either button. Choosing to review opens the store page
 * and saves that it was done; leaving saves nothing.
 */
#include "game/screens/events/UIEvaluation.h"

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "game/content/audio/Audio.h"
#include "game/core/SaveManager.h"
#include "game/core/Settings.h"
#include "game/ui/stack/OpenScreen.h"

void UIEvaluation::AddMessageListener() {
    UIBase::AddMessageListener();
    Button_Eavaluation->Clicked.Add(this, &UIEvaluation::OnClickEvaluation);
    Button_Exit->Clicked.Add(this, &UIEvaluation::OnClickExit);
}

void UIEvaluation::OnFirstFrame() {
    SendMessage(MessageID::Call_Corvane_Event, String("comment_completion"));
}

void UIEvaluation::OnClickEvaluation() {
    if (Device::GetPlatform() == Platform::IPhone) Device::OpenAddress(Settings::StoreReviewPage());
    // The Android address needs the app's identifier at its end. On platforms other than these two
    // no page opens, but the steps below still run.
    if (Device::GetPlatform() == Platform::Android)
        Device::OpenAddress(Settings::StoreDetailsPage() + Application::GetIdentifier());
    SaveManager::SetInt(SaveManager::Key::EvaluationComplete, 1);
    // Shares the click sound and the closing with the exit button.
    OnClickExit();
}

void UIEvaluation::OnClickExit() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    CloseScreen();
}
