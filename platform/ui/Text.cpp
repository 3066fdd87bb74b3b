#include "platform/ui/Text.h"
