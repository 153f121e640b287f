#pragma once

#include "game/core/bus/MessageListener.h"

/// Stands in the lobby scene. At the first entry it opens the download screen in the title's place; that goes on to the
/// title when the content is complete.
class ContentCheckEntry : public MessageListener {
protected:
    void AwakeImpl() override;
};
