/*
 * Gives each of the two bulletins its turn on the first frame. The times live in a run instance,
 * not in this object, so a title opened again finds them set.
 */
#include "game/screens/title/LoginNoticeWrap.h"

#include "engine/object/RunInstance.h"
#include "engine/ui/Label.h"
#include "game/core/TimeManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/GameNoticePanel.h"
#include "game/sdk/quillon/records/ServerResults.h"

namespace {

void ShowOnce(int64_t& lastShow, const Ref<GameNoticePanel>& panel, int scene,
              const Ref<Quillon::QLBulletinItem>& bulletin) {
    panel->root->GetGameObject()->SetActive(false);
    if (lastShow > 0) return;
    // Written through the reference into ShowTimes, and before the bulletin is looked at: a
    // missing bulletin uses up its turn too.
    lastShow = TimeManager::GetRealTimeMS();
    if (bulletin) panel->ShowWithHtml(scene, bulletin->content);
}

} // namespace

void LoginNoticeWrap::OnFirstFrame() {
    const auto times = RunInstance<ShowTimes>();
    ShowOnce(times->LastShowLoginNotice, LoginNotice, GameNimblaMgr::BulletSceneLogin, GameNimblaMgr::loginBulletin);
    ShowOnce(times->LastShowMaintainNotice, MaintainNotice, GameNimblaMgr::BulletSceneMaintain,
             GameNimblaMgr::maintainBulletin);
}
