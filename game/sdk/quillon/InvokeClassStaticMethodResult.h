#pragma once

#include "engine/object/Any.h"

/// Asks for classes and calls their methods by name; an object of it tells how one such call went.
class InvokeClassStaticMethodResult : public Object {
public:
    String Namespace;
    String Class;
    String Method;
    Any Return;
    bool Void = false;
    Any Exception; // an `Error`, if one was not passed on

    /// By its full name. Interfaces and values do not count.
    static bool existClass(const String& className);
    /// "Game" or "Engine"; none without such a class.
    static String getAssemblyOfClass(const String& className);

    /// Calls a public method, or reads a property. `argsType` may name the types of the parameters. Gives one record,
    /// or none if there is nothing of that name.
    static List<Ref<InvokeClassStaticMethodResult>> InvokeMethod(const String& className, const Any& obj,
                                                                 const String& methodName, const List<String>& argsType,
                                                                 bool throwExceptions, const List<Any>& parameters);
};
