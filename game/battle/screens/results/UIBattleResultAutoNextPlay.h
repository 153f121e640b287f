#pragma once

#include "game/battle/screens/results/UIBattleResultAutoNextResult.h"
#include "game/core/GameTypes.h"
#include "game/ui/base/PendingRequest.h"

class GameEventInfo;
class Msg_BattleResultNetInfo;
class Table_Stage;

/// The countdown on the victory screen after which a repeat run starts its next battle.
class UIBattleResultAutoNextPlay : public MessageListener {
public:
    /// What a run has brought so far.
    class RewardInfo : public Object {
    public:
        class Item : public Object {
        public:
            int CurrencyID = 0;
            int ItemID = 0;
            int Count = 0;
        };

        int Gold = 0;
        int Count = 0; // of battles
        Type_Stage StageType = Type_Stage::None;
        List<Ref<Item>> Items;

        void AddCount();
        void AddGold(int gold);
        void AddRewardItem(int currencyID, int itemID, int count);
    };

    static constexpr int NextPlayDelay = 3; // real seconds

    Ref<GameObject> Window;
    Ref<Label> Text;
    Ref<Label> Countdown;
    Ref<Button> CloseButton;

    /// When it returns, the countdown runs or the run's ending is decided.
    void Show(const Ref<Data_User>& userData, int stageID, int currentTeamIndex);

    /// Adds a battle to the run's totals.
    void SetSaveRewardInfo(const Ref<Msg_BattleResultNetInfo>& msgData);

    /// Stops the run, unless the next battle has been asked for.
    void OnClick();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void DecideNextBattle(const List<Ref<GameEventInfo>>& events);
    void StartCountdown();
    void CountDownTo(int seconds);
    void StartNextBattle();
    void Stop();

    Ref<Table_Stage> _stageData;
    Ref<Table_Stage> _nextStageData;
    float _second = 0; // gathered towards the next whole one
    int _checkSecond = NextPlayDelay;
    bool _timeCheck = false; // the countdown runs
    Ref<Data_User> _userData;
    int _currentTeamIndex = 0;
    bool _nextStageStart = false;
    bool _checkNextStageEnergy = false; // the events have come
    Ref<PendingRequest> _start = New<PendingRequest>();
};

/// A repeat run, as the store of the screens' state carries it from one battle's scene to the next.
class RepeatRun {
public:
    using Ending = UIBattleResultAutoNextResult::ResultType;

    static bool IsOn();

    /// The stages that the player has lined up and that are still to be played; none for a run on one stage.
    static List<int> GetQueue();

    /// None before the first victory.
    static Ref<UIBattleResultAutoNextPlay::RewardInfo> GetTotals();

    /// With an ending the run is still on, but starts no further battle.
    static std::optional<Ending> GetEnding();
    static void SetEnding(Ending ending);

    /// Switches it off, and forgets its queue, its totals and its ending.
    static void End();
};
