#include "engine/types/Arguments.h"

namespace Internal {

UnboxedArguments::UnboxedArguments(std::span<const ParameterInfo> parameters, std::span<Any> arguments, void* self)
    : _parameters(parameters), _arguments(arguments), _values(parameters.size()) {
    if (arguments.size() > parameters.size())
        throw ArgumentError(fmt::format("{} arguments for {} parameters", arguments.size(), parameters.size()));
    if (self) _addresses.push_back(self);

    for (size_t i = 0; i < parameters.size(); ++i) {
        const ParameterInfo& parameter = parameters[i];
        if (parameter.out) _values[i].emplace(*parameter.type);
        else if (i < arguments.size()) _values[i].emplace(*parameter.type, arguments[i]);
        else if (parameter.defaultValue) _values[i].emplace(*parameter.type, parameter.defaultValue());
        else throw ArgumentError(fmt::format("argument {} ({}) is missing", i + 1, parameter.name));

        void* address = _values[i]->GetAddress();
        if (parameter.plainObject)
            address = parameter.type->Cast(&*Ref<Object>::Unchecked(*static_cast<RefBase*>(address)));
        _addresses.push_back(address);
    }
}

void UnboxedArguments::WriteBack() const {
    for (size_t i = 0; i < _arguments.size(); ++i)
        if (_parameters[i].byReference) _arguments[i] = _values[i]->Box();
}

BoxedArguments::BoxedArguments(std::span<const ParameterInfo> parameters, void* const* addresses)
    : _parameters(parameters), _addresses(addresses) {
    _values.reserve(parameters.size());
    for (size_t i = 0; i < parameters.size(); ++i) {
        const ParameterInfo& parameter = parameters[i];
        if (parameter.plainObject) _values.emplace_back(ObjectAround(addresses[i]));
        else _values.push_back(parameter.out ? TypedValue(*parameter.type).Box() : parameter.type->Box(addresses[i]));
    }
}

void BoxedArguments::WriteBack() const {
    for (size_t i = 0; i < _parameters.size(); ++i)
        if (_parameters[i].byReference) _parameters[i].type->Unbox(_values[i], _addresses[i]);
}

} // namespace Internal
