#pragma once

#include "game/ui/base/UIBase.h"

class Animator;
class Data_Team_Characters;
class Image;
class Label;
class Msg_PvPBattleLoading;
class Sprite;
class Table_Character;

class UIPVP3vs3Loading_Portrait : public Component {
public:
    bool FullIllust = false; // whose face is a picture of its own
    Ref<Image> Body;
    Ref<Image> Face;

    /// None hides it.
    void Set(const Ref<Table_Character>& row);
};

/// One side of the versus screen.
class UIPVP3vs3Loading_Team : public UIBase {
public:
    bool Ally = true;
    List<Ref<UIPVP3vs3Loading_Portrait>> Portraits; // all but the leader
    Ref<UIPVP3vs3Loading_Portrait> LeaderPortraits;
    Ref<GameObject> Offence;
    Ref<GameObject> Deffence;
    Ref<Label> Name;
    Ref<Label> Power;
    Ref<Image> RankGradeIcon;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowMembers(const Ref<Data_Team_Characters>& team);
};

/// The versus screen of both arenas. It closes over the scene that opened it, lives on while the battle's scene loads,
/// and opens over that.
class UIPVP3vs3Loading : public MessageListener {
public:
    static constexpr float AnimationDelay = 0.5f; // real seconds, before it opens again

    Ref<::Animator> Animator; // with the triggers "Start" and "End"
    List<Ref<Image>> RoundNumbers;
    List<Ref<Sprite>> RoundNumberSprites;
    List<Ref<UIPVP3vs3Loading_Team>> Teams;
    Ref<GameObject> Round;
    Ref<GameObject> Vs;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void Fill(const Ref<Msg_PvPBattleLoading>& info);
    Task Come();
    Task Go();

    /// Ends with the animation of that trigger.
    Task AnimationEndCheck(String trigger, float delay);
};
