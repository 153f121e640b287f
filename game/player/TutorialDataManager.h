#pragma once

#include "engine/object/List.h"

class Table_Tutorial;

/// Which tutorials the player has done, as the server keeps them, and which one is playing.
class TutorialDataManager : public Object {
public:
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

    /// Starts a tutorial; an id below 1 names none.
    void Set(int id);

    /// Lets another tutorial's steps follow those of the current one.
    void Add(int id);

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
    bool CheckTutorial(int t);

    /// Forgets all that are done, on the server too.
    void Reset();

private:
    void SendTutorials() const;

    List<Ref<Table_Tutorial>> _currentTutorials;
    int _currentIndex = 0;
    List<int> _checkTutorials;
};
