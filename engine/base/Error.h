#pragma once
// The error that checked references, lists and records throw. It keeps the stack of its throw.
#include <stdexcept>
#include <string>

class Error : public std::runtime_error {
public:
    explicit Error(const std::string& text);
    const std::string& Stack() const { return stack; }

private:
    std::string stack;
};

// The name of a type or function as a reader of the source knows it.
std::string ReadableName(const char* mangled);

// The calling stack as text, one function a line, without the innermost `skip` entries.
std::string CaptureStack(int skip);
