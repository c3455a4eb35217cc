/*
 * Gives typed access to the requests and responses of the SDK's HTTP client. The two classes add
 * no fields of their own: apart from the factory, which starts from a URL, each method passes the
 * wrapped object to the entry named in the template argument. The type after that name is what the
 * result is converted to, and a call without one gives nothing back. A request is made first and
 * then filled in through its setters, while a response can only be read.
 */
#pragma once

#include "sdk/frame/CorvelBridge_Error.h"

namespace Tessarine {

/// A request for the SDK's HTTP client.
class CorvelBridge_HttpRequest : public Sdk::Owned<"CorvelBridge_HttpRequest_Dispose"> {
public:
    // The underlying numbers run from 0 for HTTP_GET to 3 for HTTP_PUT. They are shared with the
    // SDK, so a reordering here would select another method there.
    enum class Method : int32_t { HTTP_GET, HTTP_HEAD, HTTP_POST, HTTP_PUT };

    using Owned::Owned;

    static CorvelBridge_HttpRequest RequestWithUrl(const Text& url)
    {
        return Core::Call<"CorvelBridge_HttpRequest_requestWithUrl", CorvelBridge_HttpRequest>(url);
    }

    Text GetUrl() const { return Core::Call<"CorvelBridge_HttpRequest_getUrl", Text>(*this); }
    Method GetMethod() const { return Core::Call<"CorvelBridge_HttpRequest_getMethod", Method>(*this); }
    // The optional leaves room for a request without data, apart from one whose data has no bytes.
    std::optional<Bytes> GetData() const
    {
        return Core::Call<"CorvelBridge_HttpRequest_getData", std::optional<Bytes>>(*this);
    }
    TextMap GetHeaders() const { return Core::Call<"CorvelBridge_HttpRequest_getHeaders", TextMap>(*this); }
    double GetTimeout() const { return Core::Call<"CorvelBridge_HttpRequest_getTimeout", double>(*this); }
    Text GetTargetFilePath() const { return Core::Call<"CorvelBridge_HttpRequest_getTargetFilePath", Text>(*this); }
    bool GetRunInBackground() const { return Core::Call<"CorvelBridge_HttpRequest_getRunInBackground", bool>(*this); }

    // The setters are const because they change the SDK's object and no member of this class.
    void SetMethod(Method method) const { Core::Call<"CorvelBridge_HttpRequest_setMethod">(*this, method); }
    void SetData(const Bytes& data) const { Core::Call<"CorvelBridge_HttpRequest_setData">(*this, data); }
    void SetHeaders(const TextMap& headers) const { Core::Call<"CorvelBridge_HttpRequest_setHeaders">(*this, headers); }
    void SetTimeout(double seconds) const { Core::Call<"CorvelBridge_HttpRequest_setTimeout">(*this, seconds); }
    void SetTargetFilePath(const Text& path) const
    {
        Core::Call<"CorvelBridge_HttpRequest_setTargetFilePath">(*this, path);
    }
    void SetRunInBackground(bool runs) const { Core::Call<"CorvelBridge_HttpRequest_setRunInBackground">(*this, runs); }
};

/// What has come back for a request so far.
class CorvelBridge_HttpResponse : public Sdk::Owned<"CorvelBridge_HttpResponse_Dispose"> {
public:
    using Owned::Owned;

    bool IsCompleted() const { return Core::Call<"CorvelBridge_HttpResponse_isCompleted", bool>(*this); }
    Text GetUrl() const { return Core::Call<"CorvelBridge_HttpResponse_getUrl", Text>(*this); }
    int32_t GetStatusCode() const { return Core::Call<"CorvelBridge_HttpResponse_getStatusCode", int32_t>(*this); }
    TextMap GetHeaders() const { return Core::Call<"CorvelBridge_HttpResponse_getHeaders", TextMap>(*this); }
    // Lengths are 64 bits wide, since an int32_t could count no more than 2147483647 bytes.
    int64_t GetExpectedContentLength() const
    {
        return Core::Call<"CorvelBridge_HttpResponse_getExpectedContentLength", int64_t>(*this);
    }
    int64_t GetDownloadedContentLength() const
    {
        return Core::Call<"CorvelBridge_HttpResponse_getDownloadedContentLength", int64_t>(*this);
    }
    double GetLastModified() const { return Core::Call<"CorvelBridge_HttpResponse_getLastModified", double>(*this); }
    // As with the request, the caller must test the optional before reading the bytes.
    std::optional<Bytes> GetData() const
    {
        return Core::Call<"CorvelBridge_HttpResponse_getData", std::optional<Bytes>>(*this);
    }
    CorvelBridge_Error GetError() const
    {
        return Core::Call<"CorvelBridge_HttpResponse_getError", CorvelBridge_Error>(*this);
    }
};

} // namespace Tessarine
