#pragma once

// The player's last fights in an arena.

#include "game/screens/arena/lists/ArenaPlayerRow.h"
#include "game/ui/lists/UIListVertical.h"

namespace Network {
class PVPHistoryInfo;
}

class UIPvP_History_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 591;
    static constexpr float SlotStart_Y = -62;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 110;
    static constexpr int ListLine = 1;

    Ref<GameObject> Empty; // shown when there has been no fight

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowFights(const List<Ref<Network::PVPHistoryInfo>>& fights, bool pvp3vs3);
};

/// A tap opens the fight's statistics, if they can be read.
class UIPvP_History_ListItem : public ArenaPlayerRow {
public:
    class Info : public ArenaPlayerInfo {
    public:
        bool Win = false;
        String ResultStaistics; // as JSON: one record, or a list with one for each match
    };

    Ref<GameObject> Win;
    Ref<GameObject> Lose;

    void UpdateInfo() override;

protected:
    void OnDestroyImpl() override;
    void OnClickImpl() override;
};

/// Opens the statistics that it has been given.
class UIPvP_History_Button_Detail : public UIButtonBase {
public:
    void Set(const String& resultStaistics);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    bool _selected = false;
    String _resultStaistics;
};
