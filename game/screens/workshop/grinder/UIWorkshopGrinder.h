#pragma once

#include "engine/object/Map.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class Data_Character_Zovurari;
class Image;
class Label;
class Skeleton;
class TrackEntry;

namespace Network {
class RewardInfo;
}

/// One place in the grinder's row. A tap takes its character out again.
class UIWorkshopGrinderSlot : public UIButtonBase {
public:
    // Of `SlotFx`, which has them for all slots; these count from 1.
    static constexpr char AnimationKey_Idle[] = "slot{0}_idle";
    static constexpr char AnimationKey_Start[] = "slot{0}_start";

    int Index = 0;
    Ref<GameObject> Window;
    Ref<Image> TokenImage;
    Ref<Skeleton> SlotFx;
    Ref<Label> Value;

    Ref<Data_Character_Zovurari> GetZovurariData() const;

    /// None empties it.
    void Set(const Ref<Data_Character_Zovurari>& character, int count);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void OnFxCompleted(const Ref<TrackEntry>& entry);

    Ref<Data_Character_Zovurari> _zovurariData;
};

/// Breaks spare copies of characters down: it keeps the selection, asks the server for one character after the other,
/// and shows what all of them have yielded.
class UIWorkshopGrinder : public UIBase {
public:
    static constexpr char AnimationName_Idle[] = "Idle";
    static constexpr char AnimationName_Start[] = "start_bg";
    static constexpr char AnimationName_Fx[] = "start_fx";
    static constexpr char AnimationEventName_Popup[] = "popup";

    Ref<Skeleton> Background;
    Ref<Skeleton> BackgroundFx;
    List<Ref<UIWorkshopGrinderSlot>> GrinderSlots;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Select(const Ref<Data_Character_Zovurari>& character);
    bool IsEditing() const;
    void SetCount(int count);
    void Remove(const Ref<Data_Character_Zovurari>& character);
    void RemoveAll();

    /// For none, the first empty slot.
    Ref<UIWorkshopGrinderSlot> FindSlot(const Ref<Data_Character_Zovurari>& character) const;
    void UpdateRequiredGold();

    void Grind();
    void SendNextRequest();
    void OnGround(const List<Ref<Network::RewardInfo>>& rewards);
    void OnRefused();
    void ShowResult();

    void PlayGrindFx();
    void StopGrindFx();
    void OnAnimationEvent(const Ref<TrackEntry>& entry, const String& name);
    void OnAnimationCompleted(const Ref<TrackEntry>& entry);

    Ref<Data_Character_Zovurari> _currentZovurari; // bound to the number input
    Map<int, int> _selectedValues;                 // copies by character; a request takes its own out
    Map<int, Map<int, int>> _acquiredReagents;     // amounts by kind and id
    int _requiredGold = 0;
    Ref<PendingRequest> _request = New<PendingRequest>();
};

/// The root of the grinder's tab, which is empty whenever the player comes back to it.
class UIWorkshopGrinderWindow : public MessageListener {
protected:
    void OnDisable() override;
};
