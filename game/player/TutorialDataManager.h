#pragma once

#include "engine/object/List.h"
#include "engine/object/Map.h"
#include "game/player/TutorialKeys.h"

class Table_Tutorial;

/// Which tutorials the player has done, as the server keeps them, and which one is playing.
class TutorialDataManager : public Object, public TutorialKeys {
public:
    /// A new player's tutorials, in their order. The first two are battles; the others begin in the lobby.
    enum class ID_FirstTutorial { Stage1 = 1, Stage2, Lobby1, Lobby2, Lobby3, Lobby4, Lobby5, End };
    /// As the server knows them.
    enum class FlowAction { Start = 1, Complete, Skip };

    // The characters of the scripted battles and of the first team.
    static constexpr int Zovurari_Erica = 1;
    static constexpr int Zovurari_Sonia = 2;
    static constexpr int Zovurari_Karen = 3;
    static constexpr int Zovurari_Lenna = 4;
    static constexpr int Zovurari_Kara = 13;
    static constexpr int Zovurari_LustrelSonia = 27;
    static constexpr int Zovurari_LustrelMirra = 30;
    static constexpr int Zovurari_LustrelSelka = 34;
    static constexpr int Monster_AltarBrunhild = 90001;

    /// Added to the id of a first visit's guide in the list of those done.
    static constexpr int Tutorial_Enter = 100;
    /// The same for how far a new player has come: the largest such id names the group to play next.
    static constexpr int Tutorial_First = 1000;

    static Ref<TutorialDataManager> Instance();

    /// Whether a tutorial is playing, and its step is the one with this start key.
    static bool IsAtStep(const String& startEventKey);

    // Developers' switches: a new player's tutorials are started by hand, or left out.
    bool IsTestMode = false;
    bool SkipTutorial = false;

    /// The step that is shown; none until the first has been taken.
    Ref<Table_Tutorial> CurrentTutorial;
    int CurrentTutorialID = 0;
    bool IsTutorialPlay = false;
    int FirstTutorialType = 0; // which of a new player's tutorials comes next, from 1

    // By the id of a step, in milliseconds of the device's clock.
    Map<int, int64_t> dictStartTime;
    Map<int, int64_t> dictEndTime;

    /// Starts a tutorial; an id below 1 names none.
    void Set(int id);

    /// Lets another tutorial's steps follow those of the current one.
    void Add(int id);

    // Each makes the next step the current one, or ends the tutorial and gives false.
    bool NextTutorial();
    /// The end also notes how far the new player has come.
    bool NextFirstTutorial();
    /// Leaves out the steps that are left.
    void Abandon();

    // These tell the server how the player gets on. A start also ends the step before, unless that has been reported.
    void ReportStepStart(int stepID);
    void ReportStepEnd(int stepID, FlowAction action);

    /// Makes this one of a new player's tutorials the next, whatever the server has on record.
    void SetTestMode(int id);

    /// Takes over the login answer's list of those done.
    void SetTutorials(const List<int>& tutorials);
    /// Works out which of a new player's tutorials comes next; at least `checkID`.
    void InitFirstTutorial(int checkID);

    bool IsCompleteContentOpenTutorial(int t);
    bool IsCompleteEnterTutorial(int t);
    /// Whether one of a new player's tutorials is still to be played.
    bool CheckFirstTutorial() const;

    // These note a tutorial as done and tell the server. True when it was done before.
    bool SetContentOpenTutorial(int t);
    bool SetEnterTutorial(int t);
    bool SetCheckFirstTutorial(int t);
    void CheckFirstTutorialCheck(int t);
    bool CheckTutorial(int t);

    /// Forgets all that are done, on the server too.
    void Reset();
    void Reset(int t);

private:
    bool TakeStep(const String& caller);
    void SendTutorials() const;

    List<Ref<Table_Tutorial>> _currentTutorials;
    int _currentIndex = 0;
    List<int> _checkTutorials;
};
