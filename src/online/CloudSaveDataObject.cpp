#include "online/CloudSaveDataObject.h"

#include "core/Duration.h"
#include "core/JsonFields.h"
#include "online/CloudSaveJsonDTO.h"
#include "online/SerializedObject.h"

using OldSave = GameCenterManager::CloudSaveDataObject;

std::optional<OldSave> OldSave::FromBytes(std::string_view bytes)
{
    const auto object = SerializedObject::Read(bytes);
    if (!object || !object->className.ends_with("CloudSaveDataObject")) // the enclosing class's name comes first
        return {};
    OldSave save;
    JsonFields::Set(ValueTypeOf<OldSave>(), &save, object->value);
    return save;
}

// Fields that the older save doesn't have keep this device's values.
CloudSaveJsonDTO GameCenterManager::convertOldToNew(const CloudSaveDataObject& older)
{
    CloudSaveJsonDTO save;
    JsonFields::Set(ValueTypeOf<CloudSaveJsonDTO>(), &save, JsonFields::Get(ValueTypeOf<OldSave>(), &older));
    save.totalGameTime = Duration::ToText(older.totalGameTime);
    return save;
}

std::optional<CloudSaveJsonDTO> GameCenterManager::loadSave(std::string_view bytes)
{
    if (auto save = CloudSaveJsonDTO::FromBytes(bytes))
    {
        CustomDebug::Log("[CloudSave] Successefull load");
        return save;
    }
    CustomDebug::Log("[CloudSave] Could not read save as a JSON, converting from binary...");
    if (const auto older = CloudSaveDataObject::FromBytes(bytes))
        return convertOldToNew(*older);
    CustomDebug::LogWarning("[CloudSave] Error converting save it is neither of the two kinds");
    return {};
}
