#pragma once

#include "game/screens/lobby/background/LobbyBackground_Base.h"

class LobbyBackgroundObjectSunMoon;

/// A background with all five parts of the day. The hours before `DawnTime` belong to none, and show the afternoon.
class LobbyBackground_01 : public LobbyBackground_Base {
public:
    int DawnTime = 0;
    int MorningTime = 0;
    int AfternoonTime = 0;
    int EveningTime = 0;
    int NightTime = 0;

    // For each part: what is seen during it, while changing into it, and while changing out of it.
    List<Ref<GameObject>> Dawn, NightToDawn, FromDawn;
    List<Ref<GameObject>> Morning, DawnToMorning, FromMorning;
    List<Ref<GameObject>> Afternoon, MorningToAfternoon, FromAfternoon;
    List<Ref<GameObject>> Evening, AfternoonToEvening, FromEvening;
    List<Ref<GameObject>> Night, EveningToNight, FromNight;

    int GetNextHour(Type_LobbyDay day) const override;
    void HideImpl() override;

protected:
    void AwakeImpl() override;
    void StartImpl() override;
    void ChangeDay(Type_LobbyDay day) override;
    void UpdateDayRange(int hour) override;
    void ShowDayObjects(Type_LobbyDay day) override;

private:
    List<DayGroups> GetGroups() const;

    Ref<LobbyBackgroundObjectSunMoon> _sunmoonTransform;
};
