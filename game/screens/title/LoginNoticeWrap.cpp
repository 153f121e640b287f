#include "game/screens/title/LoginNoticeWrap.h"

#include "engine/object/RunInstance.h"
#include "engine/ui/Label.h"
#include "game/core/TimeManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/GameNoticePanel.h"
#include "game/sdk/QLBulletinItem.h"

namespace {

void ShowOnce(int64_t& lastShow, const Ref<GameNoticePanel>& panel, int scene, const Ref<QLBulletinItem>& bulletin) {
    panel->root->GetGameObject()->SetActive(false);
    if (lastShow > 0) return;
    lastShow = TimeManager::GetRealTimeMS();
    if (bulletin) panel->ShowWithHtml(scene, bulletin->content);
}

} // namespace

void LoginNoticeWrap::OnFirstFrame() {
    const auto times = RunInstance<ShowTimes>();
    ShowOnce(times->LastShowLoginNotice, LoginNotice, GameNoticePanel::BulletSceneLogin, GameNimblaMgr::loginBulletin);
    ShowOnce(times->LastShowMaintainNotice, MaintainNotice, GameNoticePanel::BulletSceneMaintain,
             GameNimblaMgr::maintainBulletin);
}
