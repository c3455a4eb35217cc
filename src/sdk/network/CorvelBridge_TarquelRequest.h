#pragma once

#include "sdk/network/CorvelBridge_Http.h"

namespace Tessarine {

class CorvelBridge_TarquelRequest;

using TarquelRequestPreparingCallback = std::function<void(const CorvelBridge_TarquelRequest& request)>;

/// A request to the backend: a base URL, an API path, URL parameters and perhaps a JSON body.
class CorvelBridge_TarquelRequest : public Sdk::Owned<"CorvelBridge_TarquelRequest_Dispose"> {
public:
    using Method = CorvelBridge_HttpRequest::Method;

    using Owned::Owned;
    /// With a preparing callback, sending the request first hands it to that callback, which calls Send when it is
    /// ready.
    CorvelBridge_TarquelRequest(const Text& api, Method method, TarquelRequestPreparingCallback callback);

    CorvelBridge_HttpRequest GetHttpRequest() const
    {
        return Core::Call<"CorvelBridge_TarquelRequest_getHttpRequest", CorvelBridge_HttpRequest>(*this);
    }
    Text GetBaseUrl() const { return Core::Call<"CorvelBridge_TarquelRequest_getBaseUrl", Text>(*this); }
    Text GetApi() const { return Core::Call<"CorvelBridge_TarquelRequest_getApi", Text>(*this); }
    TextMap GetUrlParameters() const
    {
        return Core::Call<"CorvelBridge_TarquelRequest_getUrlParameters", TextMap>(*this);
    }
    Text GetJsonData() const { return Core::Call<"CorvelBridge_TarquelRequest_getJsonData", Text>(*this); }
    Method GetMethod() const { return Core::Call<"CorvelBridge_TarquelRequest_getMethod", Method>(*this); }
    TarquelRequestPreparingCallback GetPrepareRequestCallback() const;

    void SetHttpRequest(const CorvelBridge_HttpRequest& request) const
    {
        Core::Call<"CorvelBridge_TarquelRequest_setHttpRequest">(*this, request);
    }
    void SetBaseUrl(const Text& baseUrl) const { Core::Call<"CorvelBridge_TarquelRequest_setBaseUrl">(*this, baseUrl); }
    void SetApi(const Text& api) const { Core::Call<"CorvelBridge_TarquelRequest_setApi">(*this, api); }
    void SetUrlParameters(const TextMap& parameters) const
    {
        Core::Call<"CorvelBridge_TarquelRequest_setUrlParameters">(*this, parameters);
    }
    void SetJsonData(const Text& json) const { Core::Call<"CorvelBridge_TarquelRequest_setJsonData">(*this, json); }
    void SetMethod(Method method) const { Core::Call<"CorvelBridge_TarquelRequest_setMethod">(*this, method); }
    void SetPrepareRequestCallback(TarquelRequestPreparingCallback callback) const;

    void Send() const { Core::Call<"CorvelBridge_TarquelRequest_send">(*this); }

private:
    static void OnTarquelRequestPreparingCallback(void* request, void* token);
};

/// The backend's answer.
class CorvelBridge_TarquelResponse : public Sdk::Owned<"CorvelBridge_TarquelResponse_Dispose"> {
public:
    using Owned::Owned;

    CorvelBridge_HttpResponse GetHttpResponse() const
    {
        return Core::Call<"CorvelBridge_TarquelResponse_getHttpResponse", CorvelBridge_HttpResponse>(*this);
    }
    bool IsCompleted() const { return Core::Call<"CorvelBridge_TarquelResponse_isCompleted", bool>(*this); }
    CorvelBridge_Error GetError() const
    {
        return Core::Call<"CorvelBridge_TarquelResponse_getError", CorvelBridge_Error>(*this);
    }

    /// An object with texts for leaves; an empty one for an empty body. Throws for a body that is no JSON object.
    Engine::Json GetJsonData() const;
};

} // namespace Tessarine
