/*
 * Keeps values of mixed types by key in one map on the shared instance. What `SetInfo` puts there
 * stays for `GetInfo` until `Remove` or `Clear`, and reading does not take it out.
 */
#include "game/core/UIStateInfoManager.h"

#include "engine/object/RunInstance.h"

Ref<UIStateInfoManager> UIStateInfoManager::Instance() {
    return RunInstance<UIStateInfoManager>();
}

void UIStateInfoManager::SetInfo(Key key, const Any& value) {
    Instance()->_infoDic.Set(key, value);
}

Any UIStateInfoManager::GetInfo(Key key) {
    return Instance()->_infoDic.Get(key);
}

bool UIStateInfoManager::ContainsKey(Key key) {
    return Instance()->_infoDic.ContainsKey(key);
}

void UIStateInfoManager::Remove(Key key) {
    Instance()->_infoDic.Remove(key);
}

void UIStateInfoManager::Clear() {
    Instance()->_infoDic.Clear();
}
