#include "online/SerializedObject.h"

#include <cstring>

// The bytes are little-endian, as are all machines that the game runs on.

enum class RecordType : uint8_t
{
    Header = 0,
    ClassWithMembersAndTypes = 5,
    Text = 6,
    Null = 10,
    End = 11,
    Library = 12
};
enum class MemberType : uint8_t
{
    Primitive = 0,
    Text = 1
};
enum class PrimitiveType : uint8_t
{
    Int32 = 8,
    Int64 = 9,
    Single = 11,
    TimeSpan = 12
};

constexpr int32_t rootId = 1, headerId = -1, majorVersion = 1, minorVersion = 0;

template <class T>
static void Append(std::string& bytes, T value)
{
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::string SerializedObject::WriteText(std::string_view text)
{
    std::string bytes;
    Append(bytes, RecordType::Header);
    for (const int32_t number : {rootId, headerId, majorVersion, minorVersion})
        Append(bytes, number);
    Append(bytes, RecordType::Text);
    Append(bytes, rootId);
    size_t size = text.size();
    for (; size >= 0x80; size >>= 7)
        bytes += static_cast<char>(size | 0x80);
    bytes += static_cast<char>(size);
    bytes += text;
    Append(bytes, RecordType::End);
    return bytes;
}

// ---- Reading ----

struct Unreadable
{
};

class RecordReader
{
public:
    explicit RecordReader(std::string_view bytes) : bytes(bytes) {}

    SerializedObject ReadWhole()
    {
        Expect(RecordType::Header);
        Take<int32_t>();
        Take<int32_t>();
        if (Take<int32_t>() != majorVersion || Take<int32_t>() != minorVersion)
            throw Unreadable();
        SerializedObject object = ReadRoot();
        Expect(RecordType::End);
        return object;
    }

private:
    template <class T>
    T Take()
    {
        T value;
        std::memcpy(&value, TakeBytes(sizeof value).data(), sizeof value);
        return value;
    }
    std::string_view TakeBytes(size_t size)
    {
        if (size > bytes.size())
            throw Unreadable();
        const std::string_view taken = bytes.substr(0, size);
        bytes.remove_prefix(size);
        return taken;
    }
    std::string TakeText() // the size comes first, 7 bits in each byte, the lowest bits first
    {
        constexpr int highestShift = 28;
        size_t size = 0;
        for (int shift = 0; shift <= highestShift; shift += 7)
        {
            const auto part = Take<uint8_t>();
            size |= static_cast<size_t>(part & 0x7f) << shift;
            if (part < 0x80)
                return std::string(TakeBytes(size));
        }
        throw Unreadable();
    }
    void Expect(RecordType type)
    {
        if (Take<RecordType>() != type)
            throw Unreadable();
    }

    SerializedObject ReadRoot()
    {
        auto type = Take<RecordType>();
        if (type == RecordType::Library)
        {
            Take<int32_t>();
            TakeText();
            type = Take<RecordType>();
        }
        Take<int32_t>(); // the object's number
        if (type == RecordType::Text)
            return {"", TakeText()};
        if (type != RecordType::ClassWithMembersAndTypes)
            throw Unreadable();
        return ReadClass();
    }

    // All names come first, then all types, then all values.
    SerializedObject ReadClass()
    {
        std::string className = TakeText();
        constexpr uint32_t mostMembers = 100;
        const auto count = Take<uint32_t>();
        if (count > mostMembers)
            throw Unreadable();
        JsonValue::Object members(count);
        std::vector<MemberType> types(count);
        std::vector<PrimitiveType> primitives(count);
        for (JsonMember& member : members)
            member.key = TakeText();
        for (MemberType& type : types)
            type = Take<MemberType>();
        for (size_t index = 0; index < count; index++)
            if (types[index] == MemberType::Primitive)
                primitives[index] = Take<PrimitiveType>();
            else if (types[index] != MemberType::Text)
                throw Unreadable();
        Take<int32_t>(); // the number of the class's library
        for (size_t index = 0; index < count; index++)
            members[index].value = types[index] == MemberType::Text ? ReadText() : ReadPrimitive(primitives[index]);
        return {std::move(className), std::move(members)};
    }

    JsonValue ReadText()
    {
        const auto type = Take<RecordType>();
        if (type == RecordType::Null)
            return {};
        if (type != RecordType::Text)
            throw Unreadable();
        Take<int32_t>();
        return TakeText();
    }

    JsonValue ReadPrimitive(PrimitiveType type)
    {
        switch (type)
        {
        case PrimitiveType::Int32: return Take<int32_t>();
        case PrimitiveType::Single: return Take<float>();
        case PrimitiveType::Int64:
        case PrimitiveType::TimeSpan: return Take<int64_t>();
        }
        throw Unreadable();
    }

    std::string_view bytes; // the part that hasn't been read yet
};

std::optional<SerializedObject> SerializedObject::Read(std::string_view bytes)
{
    try
    {
        return RecordReader(bytes).ReadWhole();
    }
    catch (const Unreadable&)
    {
        return {};
    }
}
