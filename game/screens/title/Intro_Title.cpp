/*
 * Runs the title's two animations by messages. Both stay hidden until a show call or the answer
 * with the server's settings starts the opening. The end of the login sync swaps the opening for
 * the closing, and OnFrame destroys the object once that has played. Maintenance hides both.
 */
#include "game/screens/title/Intro_Title.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "game/core/GameDefine.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/ServerPackets.h"

namespace {

constexpr float SecondsUntilOpening = 0.2f;
// With the wait before it, the touch is announced about 2 seconds after Open: 0.2 + 1.8.
constexpr float SecondsUntilTouch = 1.8f; // from the start of the opening
constexpr float AnimationSpeed = 1.5f;

void Play(const Ref<Animator>& animator) {
    animator->Speed = AnimationSpeed;
    animator->GetGameObject()->SetActive(true);
}

} // namespace

void Intro_Title::AwakeImpl() {
    MessageListener::AwakeImpl();
    HideAll();
}

void Intro_Title::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_Intro_Show, MessageID::Event_Login_SyncEnd, MessageID::Response_Net_Packet,
                 MessageID::Event_Net_ServiceMaintenance});
}

void Intro_Title::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Call_Intro_Show: return Open();
    case MessageID::Response_Net_Packet:
        // Other packets arrive under the same message; the cast gives null for them and they are
        // passed over.
        if (data.As<Network::Packet_Setting>() && !GameDefine::Instance()->ServerSetting->IsClosed()) Open();
        return;
    case MessageID::Event_Login_SyncEnd: return PlayClosing();
    case MessageID::Event_Net_ServiceMaintenance: return HideAll();
    default: return;
    }
}

void Intro_Title::OnFrame() {
    if (!TitleEnd || TitleEnd->GetNormalizedTime() < 1) return;
    // Clearing the reference makes later frames return at once, so Destroy is asked for a single
    // time.
    TitleEnd = nullptr;
    GetGameObject()->Destroy();
}

// A new screen is hidden for a frame. What comes then can be let go: the answer to the title's own request follows.
void Intro_Title::Open() {
    if (IsRunning()) Start(PlayOpening());
}

Task Intro_Title::PlayOpening() {
    co_await Seconds(SecondsUntilOpening);
    // Looked up after the wait, not before: if two calls of Open are both waiting, the first to
    // wake sets the key and the second stops here, without a second ready message.
    if (UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::Title)) co_return;
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Title, true);
    Play(TitleStart);
    After(this, SecondsUntilTouch, Clock::Real, [this] { SendMessage(MessageID::Event_Intro_TouchToStart_Ready); });
}

void Intro_Title::PlayClosing() {
    // A repeated sync end must not restart the closing.
    if (std::exchange(_next, true)) return;
    TitleStart->GetGameObject()->SetActive(false);
    Play(TitleEnd);
}

void Intro_Title::HideAll() {
    // TitleEnd is null once OnFrame has let it go, hence the check.
    for (const Ref<Animator>& animator : {TitleStart, TitleEnd})
        if (animator) animator->GetGameObject()->SetActive(false);
}
