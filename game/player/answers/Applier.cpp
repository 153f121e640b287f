/*
 * Holds the steps that the families of answers share: granting rewards, counting achievements, and
 * passing figures to the result screens. The balances are read when the object is made, so it has
 * to exist before any setter runs.
 */
#include "game/player/answers/Applier.h"

#include "game/battle/messages/Msg_BattleResultPreInfos.h"
#include "game/player/characters/Data_Character_Zovurari.h"

namespace Internal {

// `user` is a plain reference into the controller's data. `_kept` holds that object alive even if
// a listener makes the controller replace it midway.
Applier::Applier(UserController& controller)
    : controller(controller), user(*controller.UserData), analytics(*GameAnalyticsManager::Instance()),
      _kept(controller.UserData), _goldBefore(user.Gold), _diamondsBefore(user.Diamond) {}

void Applier::SetReward(Network::UserInfoRewardRelated& answer) {
    controller.SetReward(&answer);
}

void Applier::Count(Type_Achievement achievement, int value) {
    controller.UpdateLocalAchievement(achievement, value);
}

void Applier::Track(const String& eventName) {
    controller.SendMessage(MessageID::Call_Corvane_Event, eventName);
}

void Applier::SendPreInfos(const List<Ref<Network::HeroInfo>>& heroes) {
    const auto before = New<Msg_BattleResultPreInfos>();
    before->UserLevel = static_cast<float>(user.Level);
    before->UserExpRate = user.ExpRate();
    for (const auto& hero : heroes) {
        const auto character = user.GetZovurari(hero->hero_id);
        if (!character) continue;
        const auto info = New<Msg_BattleResultPreInfos::ZovurariInfo>();
        info->CurrentData = character;
        info->Level = character->Level;
        info->ExpRate = character->ExpRate();
        before->ZovurariInfos.Add(info);
    }
    // Sent immediately, so that listeners run before the caller goes on to change the user.
    controller.SendMessageImmediate(MessageID::Event_Battle_ResultPreInfo, before);
}

void Applier::NoteGradeReward(std::optional<int> diamonds, UIStateInfoManager::Key key, Reason reason) {
    // Without a reward the key is removed, or the screen would find the one from an earlier
    // battle.
    if (!diamonds) return UIStateInfoManager::Remove(key);
    UIStateInfoManager::SetInfo(key, *diamonds);
    analytics.AddResource(Currency::Meteor, *diamonds, ItemType::Reward, reason);
}

} // namespace Internal
