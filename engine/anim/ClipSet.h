#pragma once

#include "engine/files/Resources.h"

namespace Internal {
class Clip;
}

/// The states of an animator, from a file Name.clips.json; README.md tells how one is written.
class ClipSet final : public Asset {
public:
    static Ref<ClipSet> Load(const String& path);

private:
    friend class Animator;

    List<Ref<Internal::Clip>> _clips;
};
