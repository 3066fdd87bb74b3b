#pragma once
#include "libs/common/QVCommandProvider.h"

// Text commands whose handlers answer what they were told.
class CommandText_Example {
public:
    CommandText_Example();
    std::string Process_Replace();
    std::string Process_Shell();

private:
    QVCommandProvider commandProb;
};
