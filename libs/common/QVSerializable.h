#pragma once
#include "platform/base/OrderedMap.h"

// Every stored form takes maps and lists as they are.
template <class K, class V>
using QVSerializableDictionary = platform::OrderedMap<K, V>;
template <class T>
using QVSerializableList = std::vector<T>;
