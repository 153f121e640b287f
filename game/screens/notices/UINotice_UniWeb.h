#pragma once

#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

class WebView;

namespace Network {
class NoticeInfo;
}

/// A notice's web page. Showing it counts as reading the notice, whether or not the page arrives.
class UINotice_UniWeb : public MessageListener {
public:
    Ref<Transform> ImageRect; // what the page covers

    /// A copy of `page` that shows the notice, under a parent that is active.
    static Ref<GameObject> Open(const Template& page, const Ref<GameObject>& parent,
                                const Ref<Network::NoticeInfo>& info);

    Task SetNotice(Ref<Network::NoticeInfo> info);

private:
    Ref<WebView> _uniWeb;
    Ref<Network::NoticeInfo> _info;
};
