#pragma once

#include <cstdint>
#include <string>
#include <vector>

class Texture;

// For sharing a picture through the device. At present it does nothing.
class NxSystemSharingManager
{
public:
    static void Share(const std::string& /*text*/, const std::string& /*imagePath*/, const std::string& /*url*/) {}
    static void Share(const std::string& /*text*/, const Texture& /*image*/, const std::string& /*url*/) {}
    static void Share(const std::string& /*text*/, const std::vector<uint8_t>& /*imageBytes*/, int32_t /*widthImage*/,
                      int32_t /*heightImage*/, const std::string& /*url*/)
    {
    }
};
