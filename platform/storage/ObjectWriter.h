#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

namespace platform {

// Writes a stream in the binary object format MS-NRBF, record by record.
class ObjectWriter {
public:
    struct MemberType {
        std::string name;
        uint8_t type, primitive;
    };

    ObjectWriter();
    std::string Finish();

    int NewId() { return ++lastId; }
    // Starts an object; its members' values follow. The description is asked for and written once for each class.
    template <class Describe>
    void Begin(const void* type, std::string_view className, bool system, Describe describe) {
        int id = NewId();
        if (int* like = Like(type, id)) return Again(id, *like);
        std::vector<MemberType> members;
        describe(members);
        BeginNew(id, className, system, members);
    }
    void BeginArray(int id, uint8_t elementType, uint8_t primitive, size_t count);
    void Reference(int id);
    void Null();
    void Text(std::string_view value);
    template <class T>
    void Raw(T value) {
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    // An array stands behind the object that refers to it; what it holds must stay until Finish.
    void Later(int id, const void* what, void (*write)(ObjectWriter&, int id, const void* what)) {
        later.push_back({id, what, write});
    }

private:
    int* Like(const void* type, int id);
    void Again(int id, int like);
    void BeginNew(int id, std::string_view className, bool system, const std::vector<MemberType>& members);
    void PlainText(std::string_view value);

    struct Waiting {
        int id;
        const void* what;
        void (*write)(ObjectWriter&, int, const void*);
    };
    std::string out;
    std::vector<Waiting> later;
    std::unordered_map<const void*, int> classes;
    int lastId = 0;
    int library = 0;
};

}  // namespace platform
