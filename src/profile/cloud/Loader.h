#pragma once

#include "engine/util/OrderedMap.h"
#include "profile/cloud/VarnokServices.h"
#include "profile/save/IPersistable.h"

#include <memory>
#include <vector>

namespace Varnok {

/// The options of one load.
struct LoadParameters {
    bool IncludePrivate = true;
};

/// A Loader without its type.
class RecordLoader : public std::enable_shared_from_this<RecordLoader> {
public:
    using Records = Engine::OrderedMap<std::string, std::shared_ptr<Tessarine::Persistence::IPersistable>>;
    using Callback = std::function<void(VarnokResponseStatus status, const Records& records)>;

    RecordLoader(const Tessarine::Persistence::PersistableType& type, std::shared_ptr<HttpStringPoster> poster,
                 std::string serverUri, VarnokLogger& logger);

    void load(const std::vector<std::string>& accounts, Callback callback, LoadParameters parameters);

private:
    void OnAnswer(const std::string& answer, const Callback& callback);
    Records ReadAnswer(const std::string& answer);

    const Tessarine::Persistence::PersistableType& type;
    std::shared_ptr<HttpStringPoster> stringPoster;
    std::string serverUri;
    VarnokLogger& log;
    Engine::TimeSpan interval = Engine::TimeSpan::FromMinutes(15);
    IntervalChecker intervalChecker;
};

/// Reads other players' records of type T from the cloud. It need not be kept until the answer arrives.
template <class T>
class Loader {
public:
    /// By account id. An account that has saved nothing is left out.
    using Results = Engine::OrderedMap<std::string, std::shared_ptr<T>>;
    using Callback = std::function<void(VarnokResponseStatus status, const Results& results)>;

    static Loader Create(std::shared_ptr<HttpStringPoster> poster, std::string serverUri,
                         VarnokLogger& logger = Tessarine::Persistence::Logger::Instance())
    {
        return Loader(std::make_shared<RecordLoader>(T::Type(), std::move(poster), std::move(serverUri), logger));
    }

    /// A second load within the pause that the service asks for, 15 minutes by default, is refused.
    void load(const std::vector<std::string>& accounts, Callback callback, LoadParameters parameters = {})
    {
        auto deliver = [callback](VarnokResponseStatus status, const RecordLoader::Records& records) {
            Results results;
            for (const auto& [account, record] : records) {
                results[account] = std::static_pointer_cast<T>(record);
            }
            callback(status, results);
        };
        loader->load(accounts, deliver, parameters);
    }

private:
    explicit Loader(std::shared_ptr<RecordLoader> recordLoader) : loader(std::move(recordLoader)) {}

    std::shared_ptr<RecordLoader> loader;
};

} // namespace Varnok
