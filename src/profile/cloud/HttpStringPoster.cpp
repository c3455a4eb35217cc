/*
 * Posts a JSON text and hands the body of the answer to the callback, with an empty string for a
 * failed request.
 */
#include "profile/cloud/HttpStringPoster.h"

#include "engine/core/Log.h"
#include "engine/net/Http.h"

namespace Tessarine::Persistence {

void HttpStringPoster::UploadString(const std::string& address, const std::string& text, Callback callback)
{
    Engine::Http::Post(
        address, text, "application/json", [life = owner, callback](const Engine::HttpResponse& response) {
            // The lambda has its own copy of the lifetime and does not touch the poster, which may
            // be gone by now.
            if (!life.IsAlive()) {
                return;
            }
            if (!response.Ok()) {
                Engine::Log::Warning("PersistenceManager: error persisting data to server: {}", response.error);
            }
            callback(response.Ok() ? response.body : std::string());
        });
}

} // namespace Tessarine::Persistence
