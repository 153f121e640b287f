#pragma once

#include "engine/anim/Keys.h"
#include "engine/anim/Playhead.h"
#include "engine/draw/Painter.h"

namespace Internal {

struct BonePose {
    Vector2 position;
    float rotation = 0;
    Vector2 scale = {1, 1};

    Matrix ToMatrix() const { return Matrix::Place(WithZ(position), {0, 0, rotation}, WithZ(scale, 1)); }
};

struct SlotPose {
    Color color;
    int attachment = -1; // -1 shows nothing
};

/// What can be animated of a figure, in the order of its rig's bones and slots.
struct Pose {
    std::vector<BonePose> bones; // each within its parent
    std::vector<SlotPose> slots;

    /// Goes a share of the way back to an earlier pose. The attachments stay.
    void MixWith(const Pose& earlier, float share);
};

/// One animation of a figure.
class Motion final : public Timeline {
public:
    struct BoneKeys {
        int bone;
        Keys<Vector2> move;
        Keys<float> rotate;
        Keys<Vector2> scale;
    };

    struct SlotKeys {
        int slot;
        Keys<Color> color;
        Keys<int> attachment;
    };

    /// Writes what it has keys for.
    void Apply(float time, const Pose& setUp, Pose& pose) const;

    std::vector<BoneKeys> bones;
    std::vector<SlotKeys> slots;
};

/// What a skeleton file describes. One that is empty stands in for a file that is missing.
class Rig final : public Object {
public:
    struct Bone {
        String name;
        int parent; // stands before it; -1 for none
    };

    struct Slot {
        String name;
        int bone;
        Blend blend;
    };

    /// What an attachment shows.
    struct Picture {
        Ref<Sprite> sprite;
        std::array<Vector2, 4> corners; // on the bone, in the order of `SpriteCorners`
    };

    /// One for each attachment.
    using Pictures = std::vector<Picture>;

    struct Skin {
        String name;
        std::vector<std::pair<int, Picture>> picturesByAttachment;
    };

    static constexpr Vector2 SpriteCorners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};

    // -1, null or none for an unknown name.
    int FindBone(const String& name) const;
    const Skin* FindSkin(const String& name) const;
    Ref<Motion> FindMotion(const String& name) const;

    /// From each bone's space to the figure's.
    std::vector<Matrix> PlaceBones(const Pose& pose) const;

    Rect Measure(const Pose& pose, const Pictures& shown) const;
    void Paint(const Pose& pose, const Pictures& shown, float scale, Blend normalBlend, Painter& painter) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots; // from back to front
    Pose setUp;
    Pictures pictures; // without a skin
    std::vector<Skin> skins;
    std::vector<Ref<Motion>> motions;
    float mixSeconds = 0;

private:
    void VisitPictures(const Pose& pose, const Pictures& shown, auto visit) const;
};

} // namespace Internal
