/*
 * A single-column list that requests the running events and hands each one that passes its filter
 * to a row.
 */
#pragma once

#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Label;

/// The game events that are running.
class UILobby_GameEvent_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 340.8f, SlotStart_Y = -42.8f, SlotSpace_X = 0, SlotSpace_Y = 85.1f;
    static constexpr int ListLine = 1;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

// Expects a GameEventInfo as its data and draws it afresh on each UpdateInfo, keeping no copy of
// its own.
class UILobby_GameEvent_List_Item : public UIListItemBase {
public:
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Content;
    Ref<Label> TMP_Time;

    void UpdateInfo() override;
};
