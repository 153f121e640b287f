/*
 * Poses a figure of bones and slots, and measures and paints it. A motion writes its keyed values
 * over a pose, taking the set-up pose as the base for bones, and two poses can be mixed.
 * `PlaceBones` then turns the pose into one matrix for each bone, and `VisitPictures` carries the
 * sprite corners through them. Measuring and painting share that walk, so both see the same
 * pictures.
 */
#include "engine/anim/Rig.h"

namespace Internal {

// A share of 0 leaves this pose as it is and 1 gives the earlier one, except that attachments stay
// those of this pose. Both must have the same bones and slots.
void Pose::MixWith(const Pose& earlier, float share) {
    for (size_t i = 0; i < bones.size(); ++i) {
        bones[i].position = Lerp(bones[i].position, earlier.bones[i].position, share);
        // Goes the short way round: from 350 to 10 degrees it adds 20 at full share instead of
        // taking off 340.
        bones[i].rotation += ShortestTurn(earlier.bones[i].rotation - bones[i].rotation) * share;
        bones[i].scale = Lerp(bones[i].scale, earlier.bones[i].scale, share);
    }
    for (size_t i = 0; i < slots.size(); ++i) slots[i].color = Lerp(slots[i].color, earlier.slots[i].color, share);
}

// Bone keys are relative to the set-up pose: position and rotation are added to it, scale is
// multiplied. What has no keys keeps the value already in `pose`, so the caller decides what lies
// beneath.
void Motion::Apply(float time, const Pose& setUp, Pose& pose) const {
    for (const BoneKeys& keys : bones) {
        const BonePose& rest = setUp.bones[keys.bone];
        BonePose& bone = pose.bones[keys.bone];
        if (!keys.move.empty()) bone.position = rest.position + ValueAt(keys.move, time);
        if (!keys.rotate.empty()) bone.rotation = rest.rotation + ValueAt(keys.rotate, time);
        if (!keys.scale.empty()) bone.scale = rest.scale * ValueAt(keys.scale, time);
    }
    for (const SlotKeys& keys : slots) {
        SlotPose& slot = pose.slots[keys.slot];
        // Colours replace the old one outright, unlike the bone values.
        if (!keys.color.empty()) slot.color = ValueAt(keys.color, time);
        // Attachments switch at their key with no blending. Before the first key the pose keeps
        // its own, whereas `ValueAt` would already give the first value.
        if (const size_t passed = CountKeysPassed(keys.attachment, time))
            slot.attachment = keys.attachment[passed - 1].value;
    }
}

// Gives -1 if there is no such bone, so check before using it as an index.
int Rig::FindBone(const String& name) const {
    const auto found = std::ranges::find(bones, name, &Bone::name);
    return found != bones.end() ? int(found - bones.begin()) : -1;
}

// The pointer leads into `skins` and is good while that list does not change.
const Rig::Skin* Rig::FindSkin(const String& name) const {
    const auto found = std::ranges::find(skins, name, &Skin::name);
    return found != skins.end() ? &*found : nullptr;
}

Ref<Motion> Rig::FindMotion(const String& name) const {
    const auto found = std::ranges::find(motions, name, &Motion::name);
    return found != motions.end() ? *found : nullptr;
}

std::vector<Matrix> Rig::PlaceBones(const Pose& pose) const {
    std::vector<Matrix> places(bones.size());
    for (size_t i = 0; i < bones.size(); ++i)
        places[i] = bones[i].parent < 0 ? pose.bones[i].ToMatrix() : places[bones[i].parent] * pose.bones[i].ToMatrix();
    return places;
}

/// From back to front: the number of the slot, its sprite, and that one's corners in the figure's space.
void Rig::VisitPictures(const Pose& pose, const Pictures& shown, auto visit) const {
    const std::vector<Matrix> places = PlaceBones(pose);
    for (size_t slot = 0; slot < slots.size(); ++slot) {
        const int attachment = pose.slots[slot].attachment;
        // A negative number means an empty slot. Others index `shown`, where an entry may lack a
        // sprite.
        if (attachment < 0 || !shown[attachment].sprite) continue;
        std::array corners = shown[attachment].corners;
        for (Vector2& corner : corners) corner = places[slots[slot].bone].Apply(WithZ(corner)).XY();
        visit(slot, *shown[attachment].sprite, corners);
    }
}

Rect Rig::Measure(const Pose& pose, const Pictures& shown) const {
    // Starts inside out, so that the first corner sets both bounds. If no picture is visited,
    // `low` stays above `high` and the result is an empty rectangle.
    Vector2 low = {INFINITY, INFINITY}, high = -low;
    VisitPictures(pose, shown, [&](size_t, const Sprite&, std::span<const Vector2> corners) {
        for (const Vector2 corner : corners) {
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    });
    return low.x <= high.x ? Rect::Between(low, high) : Rect();
}

void Rig::Paint(const Pose& pose, const Pictures& shown, float scale, Blend normalBlend, Painter& painter) const {
    // Both triangles share the diagonal from corner 0 to corner 2, so the corners must run around
    // the picture.
    constexpr int Triangles[] = {0, 1, 2, 0, 2, 3};
    VisitPictures(pose, shown, [&](size_t slot, const Sprite& sprite, std::span<const Vector2> corners) {
        Vertex vertices[4];
        for (size_t i = 0; i < corners.size(); ++i)
            vertices[i] = {corners[i] * scale, sprite.GetUv(SpriteCorners[i]), pose.slots[slot].color};
        // `normalBlend` stands in just for slots with the normal blend; a slot with a special one
        // keeps it.
        painter.SetBlend(slots[slot].blend == Blend::Normal ? normalBlend : slots[slot].blend);
        painter.DrawTriangles(sprite.GetTexture(), vertices, Triangles);
    });
}

} // namespace Internal
