#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/screens/lobby/background/Type_LobbyDay.h"

class LobbyBackgroundObjectBase;

/// The root of a background, whose first child holds all that is seen. It takes the part of the day from the device's
/// clock when it is made and first shown, and keeps that for as long as it lives.
class LobbyBackground_Base : public MessageListener {
public:
    struct DayData {
        Type_LobbyDay DayType = Type_LobbyDay::None;
        int BeginHour = 0;
    };

    /// Despite the name these are speeds, in units a second, by the clouds' `Index`.
    List<float> CloudDurationList;
    float ChangeDuration = 1; // seconds

    void Show();
    void Show_Animation();

    /// Switches off everything that has an animator. It never calls back.
    void Hide_Animation(const Callback<void()>& callBack);

    /// Goes to the clock's part of the day: by force at once, else with a transition.
    void ChangeCheck(bool force);
    void SetDay(Type_LobbyDay dayType, bool force);
    void SetLastDay(Type_LobbyDay day);
    void ShowDay(float delay, Type_LobbyDay dayType);

    /// None, with a line in the log, at an hour before all parts.
    std::optional<DayData> GetCurrentDayData() const;
    int GetCurrentHour() const;

    /// 0 for a part that this background lacks.
    int GetBeginHour(Type_LobbyDay day) const;

    /// Setting it shows the part that belongs to this hour, whatever the clock says.
    int DayRange() const;
    void SetDayRange(int hour);

    /// The hour at which the following part begins.
    virtual int GetNextHour(Type_LobbyDay day) const;

    /// Clears away what the background has put up for a part.
    virtual void HideImpl();

protected:
    /// What is seen during a part, while changing into it, and while changing out of it.
    struct DayGroups {
        Type_LobbyDay day = Type_LobbyDay::None;
        List<Ref<GameObject>> during;
        List<Ref<GameObject>> into;
        List<Ref<GameObject>> outOf;
    };

    void AwakeImpl() override;
    void OnFirstFrame() override;

    virtual void StartImpl();
    virtual void ShowImpl();
    virtual void ChangeDay(Type_LobbyDay day);
    virtual void UpdateDayRange(int hour);
    virtual void ShowDayObjects(Type_LobbyDay day);

    // For the backgrounds that switch groups of objects.
    void HideGroups(const List<DayGroups>& groups);
    void ShowGroups(const List<DayGroups>& groups, Type_LobbyDay day);
    void ChangeGroups(const List<DayGroups>& groups, Type_LobbyDay day);
    void DisableObjectList(const List<Ref<GameObject>>& objectList);

    List<Ref<LobbyBackgroundObjectBase>> _lobbyTownBackgroundObjectList;
    List<DayData> _dayDataList; // the latest hour first
    Type_LobbyDay _lastDayType = Type_LobbyDay::None;
    Ref<GameObject> _background;

private:
    Task ShowDayCoroutine(float delay, Type_LobbyDay dayType);

    int _checkNextHour = 0;
    int _dayRange = 0;
};
