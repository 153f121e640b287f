/*
 * Binds a clip's channels to members of objects and writes their values at a given time. The
 * constructor resolves the channel's name to a class, a member and perhaps one number within it,
 * and reads the keys in that type. FindTarget then finds the object for one animator, and Apply
 * writes to it through the reflected field or property.
 */
#include "engine/anim/Clip.h"

#include "engine/anim/JsonPlace.h"
#include "engine/scene/Recipe.h"
#include "engine/types/Types.h"

namespace Internal {

namespace {

/// Takes the text up to the next dot, and the dot, off the front.
std::string_view TakeName(std::string_view& text) {
    const std::string_view name = text.substr(0, text.find('.'));
    // From "a.bc" this takes "a" and leaves "bc". Without a dot the name is the whole text, and
    // the minimum keeps the removal from running past its end.
    text.remove_prefix(std::min(name.size() + 1, text.size()));
    return name;
}

} // namespace

Channel::Channel(const String& path, const JsonPlace& keys, TimelineReader& reader) : _path(path) {
    // Has to come first: it fills in the class and member and tells in which type the keys are
    // read. Types outside the four below are kept as Any and change in steps.
    const TypeInfo& type = FindValue(keys);
    if (type == TypeOf<float>()) _keys = reader.ReadKeys<float>(keys);
    else if (type == TypeOf<Vector2>()) _keys = reader.ReadKeys<Vector2>(keys);
    else if (type == TypeOf<Vector3>()) _keys = reader.ReadKeys<Vector3>(keys);
    else if (type == TypeOf<Color>()) _keys = reader.ReadKeys<Color>(keys);
    else _keys = reader.ReadKeys(keys, [&](const JsonPlace& value) { return value.As(type); });
}

Ref<Object> Channel::FindTarget(const Ref<GameObject>& root) const {
    const Ref<GameObject> object = _path == "." ? root : root->FindChild(_path);
    if (!object || *_class == TypeOf<GameObject>()) return object;
    // A component of a derived class fits too, and the first one that does is taken.
    for (const Ref<Component>& component : object->ViewComponents())
        if (component->GetType().IsA(*_class)) return component;
    return nullptr;
}

void Channel::Apply(Binding& binding, float time) const {
    if (!binding.target) return;
    const auto apply = [&]<class T>(const Keys<T>& keys) {
        if constexpr (std::is_same_v<T, Any>) {
            // Before the first key the count is 0, which is raised to 1 and gives index 0, so the
            // first key already holds. With three keys passed the index is 2.
            const size_t key = std::max<size_t>(CountKeysPassed(keys, time), 1) - 1;
            // Writes a stepped value only when its key changes, so a setter is not called again
            // every frame.
            if (std::exchange(binding.shownKey, key) == key) return;
            if (_field) _field->Set(binding.target, keys[key].value);
            else _property->Set(binding.target, keys[key].value);
        } else {
            T value = ValueAt(keys, time);
            if constexpr (std::is_same_v<T, float>)
                if (_part) return WritePart(*binding.target, value);
            Write(*binding.target, &value);
        }
    };
    std::visit(apply, _keys);
}

std::string Channel::DescribeTarget() const {
    return fmt::format("{} on {}", _class->GetName(), _path);
}

const TypeInfo& Channel::FindValue(const JsonPlace& keys) {
    if (keys.GetName() == "Active") {
        _class = &TypeOf<GameObject>();
        _property = _class->FindProperty("Active");
        return GetMemberType();
    }

    std::string_view rest = keys.GetName();
    _class = Types::Find(TakeName(rest));
    // The lines below use _class without a test, so they rely on Reject not returning.
    if (!_class || !_class->IsA(TypeOf<Component>())) keys.Reject("there is no such component");

    const std::string_view member = TakeName(rest);
    _field = FindSettableField(*_class, member);
    _property = _class->FindProperty(member);
    if (!_field && !_property) keys.Reject("there is no such field or property");
    if (rest.empty()) return GetMemberType();

    // What is left of the name is looked up as one field, so a part can lie only one level deep.
    _part = GetMemberType().GetKind() == TypeKind::Struct ? FindSettableField(GetMemberType(), rest) : nullptr;
    if (!_part || _part->GetType() != TypeOf<float>()) keys.Reject("there is no such number in it");
    return _part->GetType();
}

const TypeInfo& Channel::GetMemberType() const {
    return _field ? _field->GetType() : _property->GetType();
}

void Channel::Write(Object& target, void* value) const {
    if (_field) _field->GetType().GetOperations().assign(_field->AddressIn(&target), value);
    else _property->Write(target, value);
}

void Channel::WritePart(Object& target, float value) const {
    const auto change = [&](void* whole) { *static_cast<float*>(_part->AddressIn(whole)) = value; };
    if (_field) return change(_field->AddressIn(&target));

    // A property has no address to write to, so the whole struct is read, changed and written
    // back. Setting y to 5 in (1, 2, 3) thus hands (1, 5, 3) to the setter.
    const TypedValue whole(_property->GetType(), std::in_place, [&](void* room) { _property->Read(target, room); });
    change(whole.GetAddress());
    _property->Write(target, whole.GetAddress());
}

} // namespace Internal
