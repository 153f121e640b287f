/*
 * Turns the JSON text of a skeleton into a `Rig`. `ReadRig` parses the text and gives the root to
 * a `RigReader`, whose `Read` takes the sections in a fixed order: names of bones and slots are
 * resolved to indices at once, so whatever is named must have been read before. Attachments are
 * numbered at their first mention, be it in a slot, a skin or an animation, so their own pictures
 * can only be found at the end. `_joints` runs parallel to the rig's bones, and `_seats` to its
 * slots.
 */
#include "engine/anim/RigReader.h"

#include "engine/anim/JsonPlace.h"
#include "engine/object/Log.h"
#include "engine/types/JsonReader.h"

namespace Internal {

namespace {

// A value that the place leaves out is taken from `fallback`, each on its own, so a skin's picture
// can change the rotation and keep the slot's position.
BonePose ReadPose(const JsonPlace& place, BonePose fallback = {}) {
    return {place.Get("position", fallback.position), place.Get("rotation", fallback.rotation),
            place.Get("scale", fallback.scale)};
}

/// How a sprite sits on its bone.
struct Seat {
    BonePose pose;
    Vector2 size; // none keeps the sprite's own

    // Values replace those of this seat and are not added: a rotation of 10 over a seat with 30
    // gives 10, not 40.
    Seat ChangedBy(const JsonPlace& place) const { return {ReadPose(place, pose), place.Get("size", size)}; }

    Rig::Picture Place(const Ref<Sprite>& sprite) const {
        Rig::Picture picture{sprite};
        // A picture without a sprite is still returned, so that the list of pictures keeps one
        // entry for each attachment number.
        if (!sprite) return picture;
        const Vector2 extent = size == Vector2() ? sprite->GetSize() : size;
        // Asked of the unit square, so that the painted part comes back in shares of the sprite's
        // full size.
        const Rect painted = sprite->GetPaintedIn({0, 0, 1, 1});
        for (size_t i = 0; i < picture.corners.size(); ++i) {
            const Vector2 corner = painted.Min() + painted.Size() * Rig::SpriteCorners[i];
            // The pivot lands on the origin of the pose. With an extent of 100 by 50, a pivot of
            // (0.5, 0.5) and everything painted, the corner (1, 1) comes to (50, 25) before the
            // pose is applied.
            picture.corners[i] = pose.ToMatrix().Apply(WithZ((corner - sprite->GetPivot()) * extent)).XY();
        }
        return picture;
    }
};

class RigReader {
public:
    RigReader(const JsonPlace& file, const String& fileName) : _file(file), _fileName(fileName) {}

    Ref<Rig> Read() {
        _file.AllowOnly({"atlas", "origin", "mix", "bones", "slots", "skins", "animations"});
        _rig->mixSeconds = _file.Get("mix", 0.0f);
        if (const std::optional<JsonPlace> atlas = _file.Find("atlas")) ReadAtlas(*atlas);
        for (const JsonPlace& bone : _file.GetMembersOf("bones")) ReadBone(bone);
        for (const JsonPlace& slot : _file.GetMembersOf("slots")) ReadSlot(slot);
        for (const JsonPlace& skin : _file.GetMembersOf("skins")) ReadSkin(skin);
        for (const JsonPlace& animation : _file.GetMembersOf("animations")) ReadMotion(animation);
        // This has to come last: skins and animations can still add attachments, and `inSkin` is
        // only settled when all skins are read. One picture is added for each attachment in order,
        // so a picture's index is its attachment's number.
        for (const Attachment& attachment : _attachments) ReadOwnPicture(attachment);
        return _rig;
    }

private:
    // Its index in `_attachments` is the number that slot poses, attachment keys and skins refer
    // to, so entries may be neither removed nor reordered.
    struct Attachment {
        int slot;
        String name;
        // Where a sprite that is missing gets reported.
        JsonPlace firstMention;
        // Some skin brings a picture for it, so it may do without one of its own.
        bool inSkin = false;
    };

    void ReadAtlas(const JsonPlace& path) {
        _atlas = Atlas::Load(path.As<String>());
        // Reading goes on without the atlas; `FindSprite` then loads each sprite by its name.
        if (!_atlas) ReportMissing(path, "atlas", path.As<String>());
    }

    void ReadBone(const JsonPlace& place) {
        place.AllowOnly({"parent", "position", "joint", "rotation", "scale"});
        const std::optional<JsonPlace> parentName = place.Find("parent");
        // Only bones that have been read already are found, which keeps every parent's index below
        // its child's.
        const int parent = parentName ? BoneNamed(parentName->As<String>(), *parentName) : -1;
        const Vector2 parentJoint = parent >= 0 ? _joints[parent] : Vector2();

        BonePose pose = ReadPose(place);
        // A joint is a point in the drawing, where y points down; it takes precedence over
        // `position`. With the origin at (100, 200), the joint (130, 150) is (30, 50) in the
        // figure; below a parent whose joint is (10, 20), the position becomes (20, 30).
        if (const std::optional<JsonPlace> joint = place.Find("joint"))
            pose.position = (joint->As<Vector2>() - _file.Get("origin", Vector2())) * Vector2{1, -1} - parentJoint;
        // The sum of the positions up the chain of parents; their rotation and scale do not enter
        // into it.
        _joints.push_back(parentJoint + pose.position);
        _rig->bones.push_back({place.GetName(), parent});
        _rig->setUp.bones.push_back(pose);
    }

    void ReadSlot(const JsonPlace& place) {
        place.AllowOnly({"bone", "attachment", "color", "blend", "position", "rotation", "scale", "size"});
        const String name = place.GetName();
        // The slot is not in the list yet, so the present size is the index it will get.
        // Attachment and bone both go by the slot's own name unless the file gives another.
        const int attachment = AttachmentNamed(int(_rig->slots.size()), place.Get("attachment", name), place);
        _rig->slots.push_back({name, BoneNamed(place.Get("bone", name), place), place.Get("blend", Blend::Normal)});
        _rig->setUp.slots.push_back({place.Get("color", Color::White), attachment});
        _seats.push_back(Seat().ChangedBy(place));
    }

    void ReadSkin(const JsonPlace& place) {
        Rig::Skin skin{place.GetName()};
        for (const JsonPlace& slotPlace : place.GetMembers()) {
            const int slot = SlotOf(slotPlace);
            for (const JsonPlace& picture : slotPlace.GetMembers()) {
                const int attachment = AttachmentNamed(slot, picture.GetName(), picture);
                // Must be set before `ReadOwnPicture` runs, or a picture that only skins provide
                // would be reported as missing.
                _attachments[attachment].inSkin = true;
                // The slot's seat is the starting point, so a skin needs to state only what
                // differs from it.
                skin.picturesByAttachment.emplace_back(attachment, ReadSkinPicture(picture, _seats[slot]));
            }
        }
        _rig->skins.push_back(std::move(skin));
    }

    Rig::Picture ReadSkinPicture(const JsonPlace& place, const Seat& seat) const {
        // Plain text is just a sprite's name and takes the slot's seat as it is. The long form may
        // leave the sprite out, and then goes by the attachment's name.
        if (place.IsText()) return seat.Place(RequireSprite(place.As<String>(), place));
        place.AllowOnly({"sprite", "position", "rotation", "scale", "size"});
        return seat.ChangedBy(place).Place(RequireSprite(place.Get<String>("sprite", place.GetName()), place));
    }

    void ReadOwnPicture(const Attachment& attachment) {
        const auto& [slot, name, place, inSkin] = attachment;
        // With a skin to provide the picture, a sprite that is not found stays unreported and
        // leaves the figure bare there until a skin is worn.
        _rig->pictures.push_back(_seats[slot].Place(inSkin ? FindSprite(name) : RequireSprite(name, place)));
    }

    void ReadMotion(const JsonPlace& place) {
        place.AllowOnly({"bones", "slots", "events", "length", "ease"});
        const Ref<Motion> motion = New<Motion>();
        // The keys of "events", "length" and "ease" are allowed above but not read here: the
        // reader has the whole animation, and `Finish` runs once all the bone and slot keys have
        // gone through it.
        TimelineReader reader(place);
        for (const JsonPlace& bone : place.GetMembersOf("bones")) motion->bones.push_back(ReadBoneKeys(bone, reader));
        for (const JsonPlace& slot : place.GetMembersOf("slots")) motion->slots.push_back(ReadSlotKeys(slot, reader));
        reader.Finish(*motion);
        _rig->motions.push_back(motion);
    }

    Motion::BoneKeys ReadBoneKeys(const JsonPlace& place, TimelineReader& reader) const {
        place.AllowOnly({"move", "rotate", "scale"});
        Motion::BoneKeys keys{BoneNamed(place.GetName(), place)};
        if (const auto list = place.Find("move")) keys.move = reader.ReadKeys<Vector2>(*list);
        if (const auto list = place.Find("rotate")) keys.rotate = reader.ReadKeys<float>(*list);
        if (const auto list = place.Find("scale")) keys.scale = reader.ReadKeys<Vector2>(*list);
        return keys;
    }

    Motion::SlotKeys ReadSlotKeys(const JsonPlace& place, TimelineReader& reader) {
        place.AllowOnly({"color", "attachment"});
        Motion::SlotKeys keys{SlotOf(place)};
        // Keys hold attachment numbers instead of names. A name that is new for the slot is added
        // here, which is why this method is not const, unlike the one for bones.
        const auto attachment = [&](const JsonPlace& name) {
            return AttachmentNamed(keys.slot, name.As<String>(), name);
        };
        if (const auto list = place.Find("color")) keys.color = reader.ReadKeys<Color>(*list);
        if (const auto list = place.Find("attachment")) keys.attachment = reader.ReadKeys(*list, attachment);
        return keys;
    }

    int BoneNamed(const String& name, const JsonPlace& place) const {
        const int bone = _rig->FindBone(name);
        if (bone < 0) place.Reject(fmt::format("there is no bone \"{}\" so far", name));
        return bone;
    }

    int SlotOf(const JsonPlace& place) const {
        // Of two slots with the same name, the first is found.
        const auto slot = std::ranges::find(_rig->slots, String(place.GetName()), &Rig::Slot::name);
        if (slot == _rig->slots.end()) place.Reject("there is no such slot");
        return int(slot - _rig->slots.begin());
    }

    /// An attachment exists from its first mention on.
    int AttachmentNamed(int slot, const String& name, const JsonPlace& place) {
        if (name.IsNone()) return -1;
        // Slot and name count together: the same name in two slots makes two attachments, because
        // each picture sits by the seat of its own slot.
        for (size_t i = 0; i < _attachments.size(); ++i)
            if (_attachments[i].slot == slot && _attachments[i].name == name) return int(i);
        _attachments.push_back({slot, name, place});
        return int(_attachments.size()) - 1;
    }

    Ref<Sprite> FindSprite(const String& name) const {
        // The atlas comes first, and only a sprite it lacks is loaded by itself.
        const Ref<Sprite> sprite = _atlas ? _atlas->Find(name) : nullptr;
        return sprite ? sprite : Sprite::Load(name);
    }

    // Reports a missing sprite but still returns null, from which `Seat::Place` makes an empty
    // picture.
    Ref<Sprite> RequireSprite(const String& name, const JsonPlace& place) const {
        const Ref<Sprite> sprite = FindSprite(name);
        if (!sprite) ReportMissing(place, "sprite", name);
        return sprite;
    }

    void ReportMissing(const JsonPlace& place, std::string_view kind, const String& name) const {
        Log::Error("{}: {}: there is no {} \"{}\"", _fileName, place.GetPath(), kind, name);
    }

    JsonPlace _file;
    String _fileName;
    Ref<Rig> _rig = New<Rig>();
    Ref<Atlas> _atlas;
    std::vector<Vector2> _joints; // of the bones, in the figure as it is drawn
    std::vector<Seat> _seats;     // of the slots
    std::vector<Attachment> _attachments;
};

} // namespace

Ref<Rig> ReadRig(std::string_view text, const String& fileName) {
    const boost::json::value document = ParseJsonDocument(text, true);
    return RigReader(JsonPlace(document), fileName).Read();
}

} // namespace Internal
