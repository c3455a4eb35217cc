#include "standins/sdk/runtime/Exchange.h"
#include "standins/sdk/runtime/Runtime.h"

using namespace StandIns::Corvel;

namespace {

using Function = Callback<Ref>::Function;

constexpr auto ExchangeAt = Reference::Get<Exchange>;
constexpr auto RequestAt = Reference::Get<HttpRequest>;
constexpr auto ResponseAt = Reference::Get<HttpResponse>;
constexpr auto BackendAt = Reference::Get<BackendRequest>;

void SetCallback(Ref connection, Callback<Ref> Exchange::*member, Callback<Ref> callback)
{
    const Sdk lock;
    (*ExchangeAt(connection)).*member = std::move(callback);
}

void* TokenOf(Ref connection, Callback<Ref> Exchange::*member)
{
    const Sdk lock;
    return ((*ExchangeAt(connection)).*member).Data();
}

std::shared_ptr<Exchange> NewExchange(Callback<Ref> onCompletion)
{
    auto exchange = std::make_shared<Exchange>();
    exchange->onCompletion = std::move(onCompletion);
    return exchange;
}

Ref Send(HttpRequest request, Callback<Ref> onCompletion)
{
    const auto exchange = NewExchange(std::move(onCompletion));
    exchange->request = std::move(request);
    exchange->Start();
    return Reference::To(exchange);
}

void SendToBackend(const BackendRequest& request, Exchange& exchange)
{
    exchange.backendRequest = std::make_shared<BackendRequest>(request);
    exchange.request = *request.http;
    exchange.request.url = request.Url();
    exchange.request.headers.emplace("Content-Type", "application/json");
    exchange.Start();
}

Ref SendToBackend(CText baseUrl, CText api, CorvelBridge_Map parameters, HttpRequest http, Callback<Ref> onCompletion)
{
    const auto exchange = NewExchange(std::move(onCompletion));
    SendToBackend({In(baseUrl), In(api), In(parameters), std::make_shared<HttpRequest>(std::move(http))}, *exchange);
    return Reference::To(exchange);
}

} // namespace

extern "C" {

NetworkStatus CorvelBridge_Network_getNetworkStatus()
{
    return Sdk()->Status();
}

int32_t CorvelBridge_Network_isNetworkWifi()
{
    return Sdk()->Status() >= NetworkStatus::Dead;
}

void CorvelBridge_Network_forceRedetectNetworkStatus()
{
    const Sdk sdk;
    sdk->notifications.Post("corvel.notification.networkStatusChange", {{"status", sdk->Status()}});
}

Ref CorvelBridge_Network_sendGetRequest(CText url, Function function, void* token)
{
    return Send({In(url)}, {function, token});
}

Ref CorvelBridge_Network_sendPostRequest(CText url, CorvelBridge_Data body, Function function, void* token)
{
    return Send({In(url), Method::Post, In(body)}, {function, token});
}

Ref CorvelBridge_Network_sendRequest(Ref request, Function function, void* token)
{
    return Send(*RequestAt(request), {function, token});
}

void CorvelBridge_NetworkConnectionHandleWrapper_Dispose(Ref connection)
{
    delete connection;
}

void CorvelBridge_NetworkConnectionHandle_wait(Ref connection)
{
    ExchangeAt(connection)->Finish();
}

void CorvelBridge_NetworkConnectionHandle_cancel(Ref connection)
{
    ExchangeAt(connection)->Cancel();
}

Ref CorvelBridge_NetworkConnectionHandle_getResponse(Ref connection)
{
    const Sdk lock;
    return Reference::ToCopy(ExchangeAt(connection)->response);
}

void CorvelBridge_NetworkConnectionHandle_setHeaderCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onHeader, {function, token});
}

void* CorvelBridge_NetworkConnectionHandle_getHeaderCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onHeader);
}

void CorvelBridge_NetworkConnectionHandle_setProgressCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onProgress, {function, token});
}

void* CorvelBridge_NetworkConnectionHandle_getProgressCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onProgress);
}

void CorvelBridge_NetworkConnectionHandle_setCompletionCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onCompletion, {function, token});
}

void* CorvelBridge_NetworkConnectionHandle_getCompletionCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onCompletion);
}

Ref CorvelBridge_NetworkConnectionHandle_getRequest(Ref connection)
{
    return Reference::ToCopy(ExchangeAt(connection)->request);
}

Ref CorvelBridge_HttpRequest_requestWithUrl(CText url)
{
    return Reference::ToCopy(HttpRequest{In(url)});
}

void CorvelBridge_HttpRequest_Dispose(Ref request)
{
    delete request;
}

char* CorvelBridge_HttpRequest_getUrl(Ref request)
{
    return Out(RequestAt(request)->url);
}

Method CorvelBridge_HttpRequest_getMethod(Ref request)
{
    return RequestAt(request)->method;
}

void CorvelBridge_HttpRequest_setMethod(Ref request, Method method)
{
    RequestAt(request)->method = method;
}

CorvelBridge_Data CorvelBridge_HttpRequest_getData(Ref request)
{
    return Lend(RequestAt(request)->body);
}

void CorvelBridge_HttpRequest_setData(Ref request, CorvelBridge_Data data)
{
    RequestAt(request)->body = In(data);
}

CorvelBridge_Map CorvelBridge_HttpRequest_getHeaders(Ref request)
{
    return Out(RequestAt(request)->headers);
}

void CorvelBridge_HttpRequest_setHeaders(Ref request, CorvelBridge_Map headers)
{
    RequestAt(request)->headers = In(headers);
}

double CorvelBridge_HttpRequest_getTimeout(Ref request)
{
    return RequestAt(request)->timeoutSeconds;
}

void CorvelBridge_HttpRequest_setTimeout(Ref request, double seconds)
{
    RequestAt(request)->timeoutSeconds = seconds;
}

char* CorvelBridge_HttpRequest_getTargetFilePath(Ref request)
{
    return Out(RequestAt(request)->targetFilePath);
}

void CorvelBridge_HttpRequest_setTargetFilePath(Ref request, CText path)
{
    RequestAt(request)->targetFilePath = In(path);
}

int32_t CorvelBridge_HttpRequest_getRunInBackground(Ref request)
{
    return RequestAt(request)->runsInBackground;
}

void CorvelBridge_HttpRequest_setRunInBackground(Ref request, int32_t runs)
{
    RequestAt(request)->runsInBackground = runs != 0;
}

void CorvelBridge_HttpResponse_Dispose(Ref response)
{
    delete response;
}

int32_t CorvelBridge_HttpResponse_isCompleted(Ref response)
{
    return ResponseAt(response)->isCompleted;
}

char* CorvelBridge_HttpResponse_getUrl(Ref response)
{
    return Out(ResponseAt(response)->url);
}

int32_t CorvelBridge_HttpResponse_getStatusCode(Ref response)
{
    return ResponseAt(response)->status;
}

CorvelBridge_Map CorvelBridge_HttpResponse_getHeaders(Ref response)
{
    return Out(ResponseAt(response)->headers);
}

int64_t CorvelBridge_HttpResponse_getExpectedContentLength(Ref response)
{
    return ResponseAt(response)->expectedLength;
}

int64_t CorvelBridge_HttpResponse_getDownloadedContentLength(Ref response)
{
    return ResponseAt(response)->downloadedLength;
}

double CorvelBridge_HttpResponse_getLastModified(Ref response)
{
    return ResponseAt(response)->lastModified;
}

CorvelBridge_Data CorvelBridge_HttpResponse_getData(Ref response)
{
    return Lend(ResponseAt(response)->body);
}

Ref CorvelBridge_HttpResponse_getError(Ref response)
{
    return Out(ResponseAt(response)->error);
}

// The backend's client is the same one, with the address put together from its parts.

Ref CorvelBridge_TarquelNetwork_sendGetRequest(CText baseUrl, CText api, CorvelBridge_Map parameters, Function function,
                                               void* token)
{
    return SendToBackend(baseUrl, api, parameters, {}, {function, token});
}

Ref CorvelBridge_TarquelNetwork_sendPostRequest(CText baseUrl, CText api, CorvelBridge_Map parameters, CText json,
                                                Function function, void* token)
{
    return SendToBackend(baseUrl, api, parameters, {"", Method::Post, In(json)}, {function, token});
}

Ref CorvelBridge_TarquelNetwork_sendPostRequest_withHeaders(CText baseUrl, CText api, CorvelBridge_Map headers,
                                                            CorvelBridge_Map parameters, CText json, Function function,
                                                            void* token)
{
    return SendToBackend(baseUrl, api, parameters, {"", Method::Post, In(json), In(headers)}, {function, token});
}

void CorvelBridge_TarquelNetwork_sendRequest(Ref reference, Function function, void* token)
{
    const auto request = BackendAt(reference);
    const auto exchange = NewExchange({function, token});
    if (request->onPrepare) {
        request->waiting = exchange;
        Answer(request->onPrepare, request);
    } else {
        SendToBackend(*request, *exchange);
    }
}

void CorvelBridge_TarquelNetworkConnectionHandleWrapper_Dispose(Ref connection)
{
    delete connection;
}

void CorvelBridge_TarquelNetworkConnectionHandle_wait(Ref connection)
{
    ExchangeAt(connection)->Finish();
}

void CorvelBridge_TarquelNetworkConnectionHandle_cancel(Ref connection)
{
    ExchangeAt(connection)->Cancel();
}

Ref CorvelBridge_TarquelNetworkConnectionHandle_getResponse(Ref connection)
{
    const Sdk lock;
    return Reference::ToCopy(ExchangeAt(connection)->response);
}

void CorvelBridge_TarquelNetworkConnectionHandle_setHeaderCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onHeader, {function, token});
}

void* CorvelBridge_TarquelNetworkConnectionHandle_getHeaderCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onHeader);
}

void CorvelBridge_TarquelNetworkConnectionHandle_setProgressCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onProgress, {function, token});
}

void* CorvelBridge_TarquelNetworkConnectionHandle_getProgressCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onProgress);
}

void CorvelBridge_TarquelNetworkConnectionHandle_setCompletionCallback(Ref connection, Function function, void* token)
{
    SetCallback(connection, &Exchange::onCompletion, {function, token});
}

void* CorvelBridge_TarquelNetworkConnectionHandle_getCompletionCallback(Ref connection)
{
    return TokenOf(connection, &Exchange::onCompletion);
}

Ref CorvelBridge_TarquelNetworkConnectionHandle_getRequest(Ref connection)
{
    return Reference::To(ExchangeAt(connection)->backendRequest);
}

Ref CorvelBridge_TarquelRequest_TarquelRequest(CText api, Method method, Function function, void* token)
{
    const BackendRequest request{.api = In(api), .onPrepare = {function, token}};
    request.http->method = method;
    return Reference::ToCopy(request);
}

void CorvelBridge_TarquelRequest_Dispose(Ref request)
{
    delete request;
}

Ref CorvelBridge_TarquelRequest_getHttpRequest(Ref request)
{
    return Reference::To(BackendAt(request)->http);
}

void CorvelBridge_TarquelRequest_setHttpRequest(Ref request, Ref http)
{
    BackendAt(request)->http = RequestAt(http);
}

char* CorvelBridge_TarquelRequest_getBaseUrl(Ref request)
{
    return Out(BackendAt(request)->baseUrl);
}

void CorvelBridge_TarquelRequest_setBaseUrl(Ref request, CText url)
{
    BackendAt(request)->baseUrl = In(url);
}

char* CorvelBridge_TarquelRequest_getApi(Ref request)
{
    return Out(BackendAt(request)->api);
}

void CorvelBridge_TarquelRequest_setApi(Ref request, CText api)
{
    BackendAt(request)->api = In(api);
}

CorvelBridge_Map CorvelBridge_TarquelRequest_getUrlParameters(Ref request)
{
    return Out(BackendAt(request)->parameters);
}

void CorvelBridge_TarquelRequest_setUrlParameters(Ref request, CorvelBridge_Map parameters)
{
    BackendAt(request)->parameters = In(parameters);
}

char* CorvelBridge_TarquelRequest_getJsonData(Ref request)
{
    return Out(BackendAt(request)->http->body);
}

void CorvelBridge_TarquelRequest_setJsonData(Ref request, CText json)
{
    BackendAt(request)->http->body = In(json);
}

Method CorvelBridge_TarquelRequest_getMethod(Ref request)
{
    return BackendAt(request)->http->method;
}

void CorvelBridge_TarquelRequest_setMethod(Ref request, Method method)
{
    BackendAt(request)->http->method = method;
}

void* CorvelBridge_TarquelRequest_getPrepareRequestCallback(Ref request)
{
    return BackendAt(request)->onPrepare.Data();
}

void CorvelBridge_TarquelRequest_setPrepareRequestCallback(Ref request, Function function, void* token)
{
    BackendAt(request)->onPrepare = {function, token};
}

void CorvelBridge_TarquelRequest_send(Ref reference)
{
    const auto request = BackendAt(reference);
    const auto waiting = std::exchange(request->waiting, nullptr);
    SendToBackend(*request, waiting ? *waiting : *NewExchange({}));
}

void CorvelBridge_TarquelResponse_Dispose(Ref response)
{
    delete response;
}

Ref CorvelBridge_TarquelResponse_getHttpResponse(Ref response)
{
    return Reference::To(ResponseAt(response));
}

int32_t CorvelBridge_TarquelResponse_isCompleted(Ref response)
{
    return ResponseAt(response)->isCompleted;
}

Ref CorvelBridge_TarquelResponse_getError(Ref response)
{
    return Out(ResponseAt(response)->error);
}

char* CorvelBridge_TarquelResponse_getJsonData(Ref response)
{
    return Out(ResponseAt(response)->body);
}

} // extern "C"
