#pragma once

// The backgrounds that know only afternoon and night.

#include "game/screens/lobby/background/LobbyBackground_Base.h"

/// The night lasts across midnight, until `AfternoonTime`.
class LobbyBackground_TwoParts : public LobbyBackground_Base {
public:
    int AfternoonTime = 0;
    int NightTime = 0;
    List<Ref<GameObject>> Afternoon;
    List<Ref<GameObject>> Night;

    int GetNextHour(Type_LobbyDay day) const override;

protected:
    void AwakeImpl() override;
    void UpdateDayRange(int hour) override;
};

/// Switches groups of its own objects.
class LobbyBackground_TwoGroups : public LobbyBackground_TwoParts {
public:
    // What is seen while changing into a part, and out of it.
    List<Ref<GameObject>> MorningToAfternoon, FromAfternoon;
    List<Ref<GameObject>> EveningToNight, FromNight;

    void HideImpl() override;

protected:
    void ChangeDay(Type_LobbyDay day) override;
    void ShowDayObjects(Type_LobbyDay day) override;

private:
    List<DayGroups> GetGroups() const;
};

class LobbyBackground_02 : public LobbyBackground_TwoGroups {};
class LobbyBackground_03 : public LobbyBackground_TwoGroups {};

/// Loads a whole template for each part, and leaves the groups alone.
class LobbyBackground_TwoScenes : public LobbyBackground_TwoParts {
public:
    void HideImpl() override;

protected:
    LobbyBackground_TwoScenes(const String& afternoonName, const String& nightName);

    void ChangeDay(Type_LobbyDay day) override;
    void ShowDayObjects(Type_LobbyDay day) override;

private:
    String _afternoonName;
    String _nightName;
    Ref<GameObject> _current;
};

class LobbyBackground_Beach : public LobbyBackground_TwoScenes {
public:
    static inline const String BeachAfternoon = "LobbyBackground_BeachAfternoon";
    static inline const String BeachNight = "LobbyBackground_BeachNight";

    LobbyBackground_Beach();
};

class LobbyBackground_Halloween : public LobbyBackground_TwoScenes {
public:
    static inline const String BeachAfternoon = "LobbyBackground_HalloweenAfternoon";
    static inline const String BeachNight = "LobbyBackground_HalloweenNight";

    LobbyBackground_Halloween();
};
