#pragma once

#include "platform/mediation/Debug.h"
#include "platform/native/NativeClass.h"

namespace Cv::Ads
{
// Calls the advertising services by name. A call to a service that the device doesn't have does nothing.
class Reflection
{
public:
    template <class... Arguments>
    static bool Invoke(const std::string& className, const std::string& methodName, Arguments... arguments)
    {
        return NativeClass(className).TryCallStatic(methodName, std::move(arguments)...) ||
               Fail("failed to call " + className + " " + methodName);
    }

    template <class T>
    static T GetStaticPropertyValue(const std::string& className, const std::string& propertyName)
    {
        const std::optional<NativeValue> value = NativeClass(className).Call("get_" + propertyName, {});
        if (!value)
            Fail("failed to get static property from " + className + " " + propertyName);
        const T* given = value ? std::get_if<T>(&*value) : nullptr;
        return given ? *given : T();
    }

    // `target` is the name by which the handler can be removed. The handler is also called while an ad pauses the game.
    static bool AddEventHandler(const std::string& publisherClassName, const std::string& publisherEventName,
                                const std::string& target, NxAndroidCallback handler)
    {
        handler.isHeardInPause = true;
        return NativeClass(publisherClassName).TryCallStatic("add_" + publisherEventName, target, std::move(handler)) ||
               Fail("failed to add handler " + publisherClassName);
    }
    static bool RemoveEventHandler(const std::string& publisherClassName, const std::string& publisherEventName,
                                   const std::string& target)
    {
        return NativeClass(publisherClassName).TryCallStatic("remove_" + publisherEventName, target) ||
               Fail("failed to remove handler " + publisherClassName);
    }

private:
    static bool Fail(const std::string& what)
    {
        Debug::Log("Reflection: " + what);
        return false;
    }
};
} // namespace Cv::Ads
