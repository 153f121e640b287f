#pragma once

#include "engine/scene/Template.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/screens/results/UIStageResultBase.h"

class UIBattleResultAutoNextPlay;

/// The end of a stage that is won or swept. The first page shows the team; the second deals the rewards, once the
/// player has seen what comes before them: a new account level, the rare rewards, a new character.
class UIBattleResultSuccess : public UIStageResultBase {
public:
    Ref<GameObject> WinText;
    Ref<GameObject> Window0;
    Ref<GameObject> Window1;
    Ref<Transform> RewardContent; // its children are the slots
    Ref<Label> NextStageName;
    Ref<Label> ContentsOpenInfo;
    Ref<GameObject> NextStageButton;
    Ref<UIBattleResultAutoNextPlay> AutoNextPlayNotice;
    Ref<GameObject> StatisticsButton;
    Ref<GameObject> BottomRightButtons; // holds the groups below, of which one shows at a time
    Ref<GameObject> NormalBottomButtons;
    Ref<GameObject> TutorialBottomButtons;
    Ref<GameObject> Tutorial2BottomButtons; // never shown
    Ref<GameObject> ContentsOpenButtons;
    Ref<GameObject> SweepButtons;
    Ref<GameObject> RewardNoticeText;
    Ref<GameObject> NoRewards;
    Template GachaDirectionObject; // with a `UICommonGachaCharacterProduction`

    void ShowRewards();
    void ShowSpecialRewards();
    void ShowAllRewards();
    void ShowGachaDirection(int zovurariID);

    /// Once the end of a repeat run is decided: opens its summary, or ends it without one and gives false.
    bool ShowAutoNextResult();

    void OnClickNext();
    void OnClickRestart();
    void OnClickLobby();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

    Ref<GameObject> GetBanner() const override;
    List<String> GetCoveringScreens() const override;
    bool IsVictory() const override;
    void ShowAnswer(const Ref<Msg_BattleResultNetInfo>& answer) override;

private:
    using Rewards = List<Ref<Msg_BattleResultNetInfo::ItemReward>>;

    void BeginSweep(const Ref<Msg_BattleResultInfo>& result);
    void ShowSweepError();
    void ContinueRepeatRun(const Ref<Msg_BattleResultNetInfo>& answer);
    void DivideRewards(const Rewards& rewards);
    void OfferRestartAndNextStage();
    bool MayRestart(const Ref<Table_Stage>& stage) const;
    bool MayGoOn(const Ref<Table_Stage>& stage) const;

    void ShowSecondPage();
    bool OfferWhatHasOpened(bool levelUp);
    void OfferFirstPurchase();
    void ContinueAfterLevelUp();
    void ContinueAfterSpecialRewards();

    /// None hides all groups.
    void ShowButtons(const Ref<GameObject>& group);
    void HidePages();

    Rewards _itemRewards1; // the special ones
    Rewards _itemRewards2; // the others
    bool _sweepInfo = false;
};
