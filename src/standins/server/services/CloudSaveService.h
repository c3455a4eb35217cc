#pragma once

#include "engine/core/Json.h"
#include "standins/server/Database.h"
#include "standins/server/Service.h"

namespace StandIns {

/// The cloud save: one JSON document and one change number for each account and bucket, live and staging apart.
///
/// A save is taken when it names the current change number; otherwise it is answered with the stored document.
/// A document that was saved with a social login can only be changed with one, and shows only its public part.
/// The sample friends have documents without ever saving.
class CloudSaveService : public Service {
public:
    explicit CloudSaveService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

private:
    struct Stored {
        /// Null when it cannot be read; the next save then replaces it.
        Engine::Json document;
        std::int64_t changeNumber = 0;
        bool needsLogin = false;
    };

    Engine::Json Execute(const std::string& stage, const Engine::Json& request);
    Engine::Json Save(const std::string& stage, const Engine::Json& request);
    Engine::Json Load(const std::string& stage, const Engine::Json& request);
    std::optional<Stored> Find(const std::string& stage, const std::string& account, const std::string& bucket);

    Database database;
};

} // namespace StandIns
