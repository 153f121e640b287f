#pragma once

#include "engine/object/Map.h"

/// A flag for each kind of badge. "Checked" and "received" both mean that nothing waits, and hold for a kind that was
/// never set.
template <class Kind>
class NoticeFlags : public Object {
public:
    bool IsReceived(Kind kind) const { return _receiveCheck.Get(kind, true); }
    bool IsChecked(Kind kind) const { return IsReceived(kind); }

    /// Whether all of them are.
    bool IsChecked(const List<Kind>& kinds) const {
        return !kinds.Exists([this](Kind kind) { return !IsReceived(kind); });
    }

    void SetCheck(Kind kind, bool receive) { _receiveCheck.Set(kind, receive); }
    void SetPending(Kind kind, bool pending) { SetCheck(kind, !pending); }

private:
    Map<Kind, bool> _receiveCheck;
};
