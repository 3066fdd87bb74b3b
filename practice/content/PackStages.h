#pragma once
#include <functional>
#include <string>

// Makes of each stage's text (platform/stages/StagePlan.h) all that client and server read of it.
//
// add(bundle, path, content) takes the client's files: the scene, what stands on it, its areas, sounds and paths, the
// map's picture and where one may walk. The server's lie in `server`.
void PackStages(const std::string& stages, const std::string& server,
                const std::function<void(std::string bundle, std::string path, std::string content)>& add);
