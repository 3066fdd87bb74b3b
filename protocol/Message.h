#pragma once
#include <cstddef>
#include <cstdint>
#include <exception>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// What every protocol message is made of. The messages themselves are generated from protocol/schema, one header a
// schema file: #include "protocol/message_guild.h".
namespace protocol {

struct Class;
struct Writer;
struct Reader;

// Bytes that are no valid message, or a message that can't be written.
class WireError : public std::exception {
public:
    explicit WireError(std::string text) : text(std::move(text)) {}
    const char* what() const noexcept override { return text.c_str(); }

private:
    std::string text;
};

// The encoded fields that a message carries without knowing them: received from a newer peer, or an envelope's payload.
class UnknownFieldStore {
public:
    void Append(std::string_view fields) { bytes.append(fields); }
    std::string_view Bytes() const { return bytes; }

private:
    std::string bytes;
};

// Base of all messages and records. A record lives as long as anyone holds it (Shared). An instance belongs to one
// thread at a time.
class Message {
public:
    Message() = default;
    // Copies share the records that they hold.
    Message(const Message& other);
    Message& operator=(const Message& other);
    virtual ~Message();

    virtual const Class& GetClass() const = 0;
    virtual Writer Write(Writer out) const = 0;
    virtual void Read(Reader in) = 0;

    std::string Encode() const;
    // Reads into what is there: values are replaced, lists extended, records merged. Throws WireError.
    void Decode(std::string_view bytes);
    // One line for logs and failed tests. Secrets and personal data are left out.
    std::string Dump() const;

    // None while there are no unknown fields, unless told to create the store.
    UnknownFieldStore* GetUnknownFields(bool create);
    const UnknownFieldStore* GetUnknownFields() const { return unknownFields; }

    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

private:
    template <class T>
    friend class Shared;
    static void Release(Message* message) {
        if (message && --message->owners == 0) delete message;
    }

    UnknownFieldStore* unknownFields = nullptr;
    uint32_t owners = 0;
};

// A number, truth value or enumeration that may be absent, and then reads as its default.
template <class T, int32_t Default = 0>
class Optional {
public:
    Optional() = default;
    Optional(T value) : value(value), specified(true) {}
    operator T() const { return value; }

    bool Specified() const { return specified; }
    void SetSpecified(bool to) {
        if (to == specified) return;
        specified = to;
        value = T(Default);
    }

private:
    T value = T(Default);
    bool specified = false;
};

// A text that may be absent, and then reads as empty.
class Text {
public:
    Text() = default;
    Text(std::nullptr_t) {}
    Text(const char* text) : value(text), specified(true) {}
    Text(std::string_view text) : value(text), specified(true) {}
    Text(std::string text) : value(std::move(text)), specified(true) {}

    operator const std::string&() const { return value; }
    operator std::string_view() const { return value; }
    const std::string& operator*() const { return value; }
    const std::string* operator->() const { return &value; }
    friend bool operator==(const Text& left, std::string_view right) { return left.value == right; }

    bool Specified() const { return specified; }
    void SetSpecified(bool to) {
        if (to == specified) return;
        specified = to;
        value.clear();
    }

    void Assign(std::string_view to) {
        value.assign(to.data(), to.size());
        specified = true;
    }
    void Append(std::string_view more) {
        value.append(more.data(), more.size());
        specified = true;
    }

private:
    std::string value;
    bool specified = false;
};

// Bytes that arrive in several parts are joined. Absent ones only become present by being set.
class Bytes : public Text {
public:
    using Text::Text;
    void SetSpecified(bool to) {
        if (!to) Text::SetSpecified(false);
    }
};

[[noreturn]] void ThrowMissingRecord();

// Holds a record together with others. Empty while the record is absent; using an absent one throws.
template <class T>
class Shared {
public:
    Shared() = default;
    Shared(std::nullptr_t) {}
    explicit Shared(T* record) : held(record) { Hold(); }
    Shared(const Shared& other) : held(other.held) { Hold(); }
    template <class U>
    requires std::is_convertible_v<U*, T*> Shared(const Shared<U>& other) : Shared(static_cast<T*>(other.Get())) {}
    Shared(Shared&& other) noexcept : held(std::exchange(other.held, nullptr)) {}
    Shared& operator=(Shared other) noexcept {
        std::swap(held, other.held);
        return *this;
    }
    ~Shared() { Message::Release(held); }

    T* Get() const { return static_cast<T*>(held); }
    explicit operator bool() const { return held != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!held) ThrowMissingRecord();
        return *static_cast<T*>(held);
    }
    // The record, made now if it is absent.
    T& Ensure() {
        if (!held) *this = Shared(new T);
        return *static_cast<T*>(held);
    }
    friend bool operator==(const Shared& left, const Shared& right) { return left.held == right.held; }

private:
    void Hold() {
        if (held) ++held->owners;
    }
    // Held as its base, so that a message's header only needs to declare its records.
    Message* held = nullptr;
};

template <class T>
Shared<T> New() {
    return Shared<T>(new T);
}

// Appends a new record to a list: Add(request.Items).Tid = tid;
template <class T>
T& Add(std::vector<Shared<T>>& list) {
    return *list.emplace_back(new T);
}

}  // namespace protocol
