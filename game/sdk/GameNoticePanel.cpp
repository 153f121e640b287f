/*
 * Drives a bulletin panel through messages, with one state kept in the root object's active flag
 * and the handle of the closing task. Opening fills the title and body, brings the sheet to the
 * centre and claims the back key. Closing moves the sheet away at once and switches the objects
 * off two frames later. On the lobby's board, the end of closing then loads the next bulletin, so
 * a list plays through one close at a time.
 */
#include "game/sdk/GameNoticePanel.h"

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/web/WebView.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/quillon/records/ServerResults.h"

using enum MessageID;

namespace {

constexpr float OffScreenX = -6000;
constexpr float SecondsBetweenBulletins = 0.5f;

constexpr std::pair<int, const char*> Titles[] = {
    {GameNimblaMgr::BulletSceneLogin, "nimbla_notice_login"},
    {GameNimblaMgr::BulletSceneFix, "nimbla_notice_fix"},
    {GameNimblaMgr::BulletSceneMaintain, "nimbla_notice_maintain"},
};

} // namespace

void GameNoticePanel::AwakeImpl() {
    root->GetGameObject()->SetActive(false);
}

void GameNoticePanel::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_BackKey_Back, Event_UI_Showed});
}

void GameNoticePanel::OnFirstFrame() {
    // WaitScene is read once here, so a value set later does not make the panel a lobby board.
    if (WaitScene == GameNimblaMgr::BulletSceneFix) AddListener(Call_Show_Fix_Bulletin);
}

void GameNoticePanel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Handled before the check for being open, since this message is what opens a closed board.
    // Without a number in the data, the list starts at index 0.
    if (msgID == Call_Show_Fix_Bulletin) Start(CRLoadFixBulletin(data.As<int>().value_or(0), 0));
    if (!IsOpen()) return;
    if (msgID == Call_BackKey_Back && data.As<String>() == GetGameObject()->GetName()) Hide();
    if (msgID == Event_UI_Showed) TakeBackKey(); // the screen has come up beneath it
}

void GameNoticePanel::ShowWithHtml(int scene, const String& html) {
    LogManager::Log(Format("ShowWithHtml: scene:{0}, html:{1}", scene, html));
    // The title follows the panel's own WaitScene; the scene argument is only logged. A place that
    // is not in the table leaves the title as it was.
    for (const auto& [place, key] : Titles)
        if (place == WaitScene) title->SetText(TextManager::GetText(key));
    root->GetGameObject()->SetActive(true);
    text->GetGameObject()->SetActive(true);
    web->GetGameObject()->SetActive(Device::IsMobile());
    MoveSheet(0);
    TakeBackKey();
    // The style goes in front, so that rules of equal weight in the bulletin's own HTML come later
    // and win.
    if (Device::IsMobile()) web->LoadHtml("<style>" + PageStyle + "</style>" + html);
    else text->SetText(html);
}

void GameNoticePanel::Hide() {
    MoveSheet(OffScreenX);
    SendMessageImmediate(Call_BackKey_Unregister, GetGameObject()->GetName());
    // A second click during the two frames must not start a second closing, which would also load
    // the next bulletin twice.
    if (!_hiding.IsRunning()) _hiding = Start(CRHide());
}

void GameNoticePanel::OnClickFullBG() {
    Hide();
}

bool GameNoticePanel::IsOpen() const {
    return root->GetGameObject()->IsActive() && !_hiding.IsRunning();
}

void GameNoticePanel::TakeBackKey() {
    // The name is taken out before it is put in again, which makes this registration newer than
    // that of the screen just shown.
    SendMessageImmediate(Call_BackKey_Unregister, GetGameObject()->GetName());
    SendMessageImmediate(Call_BackKey_Register, GetGameObject()->GetName());
}

void GameNoticePanel::MoveSheet(float x) {
    text->GetGameObject()->GetParent()->GetParent()->GetTransform()->SetLocalPosition({x, 0, 0});
}

Task GameNoticePanel::CRHide() {
    co_await NextFrame();
    co_await NextFrame();
    text->GetGameObject()->SetActive(false);
    root->GetGameObject()->SetActive(false);
    // With three bulletins, closing 0 loads 1 and closing 1 loads 2; index 3 does not exist, so
    // closing 2 ends the run.
    if (m_BulletList.HasIndex(m_curShowIndex + 1))
        Start(CRLoadFixBulletin(m_curShowIndex + 1, SecondsBetweenBulletins));
}

Task GameNoticePanel::CRLoadFixBulletin(int idx, float delaySec) {
    if (delaySec > 0) co_await Seconds(delaySec);
    const List<Ref<Quillon::QLBulletinItem>> bulletins;
    co_await GameNimblaMgr::CRLoadBullet(GameNimblaMgr::BulletSceneFix, bulletins);
    m_BulletList = bulletins;
    // The list is fetched anew for each bulletin and may have shrunk meanwhile; an index beyond
    // its end starts again at 0.
    m_curShowIndex = bulletins.HasIndex(idx) ? idx : 0;
    ShowWithHtml(GameNimblaMgr::BulletSceneFix, bulletins.IsEmpty() ? TextManager::GetText("nimbla_notice_empty")
                                                                    : bulletins[m_curShowIndex]->content);
}
