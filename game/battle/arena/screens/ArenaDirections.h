#pragma once

#include "game/battle/screens/directions/UIBattleDirection.h"
#include "game/battle/screens/directions/UIBattleLoading.h"

/// The cover of an arena battle. It lifts behind the versus screen, and the game stands still until that has gone too.
class UIBattlePvPLoading : public UIBattleLoading {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Task Load(Any ready) override;

private:
    Task UnloadUnusedAssets();
};

/// The direction of an arena battle, which announces the damage over time.
class UIBattlePvPDirection : public UIBattleDirection {
public:
    static constexpr char NoticeIllustImageKey[] = "selka";

    // Each with an animator, whose clip says how long it is shown.
    Ref<GameObject> PvPBuffDirection; // the first time only
    Ref<GameObject> PvPBuffNotice;

    List<Ref<GameObject>> PvPBuffNoticeText; // for the first time, and for all later ones
    Ref<Image> BuffNoticeCharacter;

    /// When its clip has played.
    void AutoHideAnimator(const Ref<GameObject>& object);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    Task PlayBuffDirection();
    Task ShowBuffNotice(int index);

    bool _buffDirection = false; // has been played
};

/// Opens an arena battle: the call to fight, the banner of the side that begins, and then the first deal.
class UIPvPBattleBattleInfo : public MessageListener {
public:
    static constexpr char Animation_VS[] = "ui_vs";
    static constexpr char Animation_Fight[] = "ui_fight";
    static constexpr char Animaiton_Ally[] = "my_turn";
    static constexpr char Animaiton_Enemy[] = "enemy_turn";
    static constexpr char Animation_Round_1[] = "ui_round_1";
    static constexpr char Animation_Round_2[] = "ui_round_2";
    static constexpr char Animation_Round_3[] = "ui_round_3";

    Ref<GameObject> BattleInfo;
    Ref<GameObject> Fx;
    Ref<Skeleton> Opening;
    Ref<Skeleton> TurnDirection;

    void Show();
    void EndTrackEntryDelegate(const Ref<TrackEntry>& trackEntry);
    void EndTurnDirectionTrackEntryDelegate(const Ref<TrackEntry>& trackEntry);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetOpeningShown(bool shown);

    /// The player may give up before the battle has begun, which must not then begin behind the result.
    void Abandon();

    bool _allyTurn = true; // the stronger team begins, and in a tie the player's
    bool _pvp3vs3 = false;
};
