#pragma once

#include <variant>

#include "engine/anim/Keys.h"
#include "engine/anim/Playhead.h"
#include "engine/math/Color.h"
#include "engine/scene/GameObject.h"

namespace Internal {

class JsonPlace;
class TimelineReader;

/// The keys of a clip for one value of one object.
class Channel {
public:
    /// A channel as it is played on one animator.
    struct Binding {
        Ref<Object> target;
        std::optional<size_t> shownKey; // of a value that does not glide
    };

    /// The name of `keys` tells the value: "Class.Member", "Class.Member.x" or "Active".
    Channel(const String& path, const JsonPlace& keys, TimelineReader& reader);

    /// None where the object or its component is missing.
    Ref<Object> FindTarget(const Ref<GameObject>& root) const;
    void Apply(Binding& binding, float time) const;

    /// "Image on Window/Icon".
    std::string DescribeTarget() const;

private:
    const TypeInfo& FindValue(const JsonPlace& keys);
    const TypeInfo& GetMemberType() const;
    void Write(Object& target, void* value) const;
    void WritePart(Object& target, float value) const;

    String _path;
    const TypeInfo* _class = nullptr;
    const FieldInfo* _field = nullptr;
    const PropertyInfo* _property = nullptr; // if it is no field
    const FieldInfo* _part = nullptr;
    std::variant<Keys<float>, Keys<Vector2>, Keys<Vector3>, Keys<Color>, Keys<Any>> _keys;
};

/// One state of an animator.
class Clip final : public Timeline {
public:
    /// Even a single pose has a length to divide its time by.
    static constexpr float ShortestLength = 0.001f;

    bool loops = false;
    String next;
    String trigger;
    std::vector<Channel> channels;
};

} // namespace Internal
