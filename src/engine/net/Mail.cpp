/*
 * Composes a mail as one string and sends it over SMTP in a blocking libcurl transfer. Send builds
 * the message first, so a bad header throws before anything is connected. The sender and
 * recipients are then given to libcurl a second time as the envelope, and ReadSome feeds it the
 * text in pieces.
 */
#include "engine/net/Mail.h"

#include "engine/platform/CPointer.h"
#include "engine/util/Text.h"

#include <curl/curl.h>

namespace Engine {
namespace {

constexpr long TIMEOUT_SECONDS = 30;

std::string Header(std::string_view name, std::string_view value)
{
    // A line break would end this header early and turn the rest into another.
    if (value.find_first_of("\r\n") != std::string_view::npos) {
        throw std::invalid_argument(fmt::format("A mail's {} header holds a line break", name));
    }
    return fmt::format("{}: {}\r\n", name, value);
}

std::size_t ReadSome(char* buffer, std::size_t size, std::size_t count, void* source)
{
    auto& unsent = *static_cast<std::string_view*>(source);
    // Copies what fits or what is left. A result of 0, once all is sent, tells libcurl that the
    // upload has ended.
    const std::size_t copied = unsent.copy(buffer, size * count);
    unsent.remove_prefix(copied);
    return copied;
}

} // namespace

std::string Mail::Message() const
{
    // Going through "\n" first keeps an existing "\r\n" from becoming "\r\r\n".
    const std::string lines = Text::Replace(Text::Replace(body, "\r\n", "\n"), "\n", "\r\n");
    return Header("From", from) + Header("To", Text::Join(recipients, ", ")) + Header("Subject", subject) +
           Header("Content-Type", "text/plain; charset=utf-8") + "\r\n" + lines + "\r\n";
}

void Mail::Send(const std::string& host, int port) const
{
    const std::string message = Message();
    std::string_view unsent = message;

    CPointer<curl_slist, curl_slist_free_all> envelope;
    for (const std::string& recipient : recipients) {
        // Appending returns the head of the same list, so it is released first, or reset would
        // free it.
        envelope.reset(curl_slist_append(envelope.release(), recipient.c_str()));
    }

    const CPointer<CURL, curl_easy_cleanup> transfer(curl_easy_init());
    curl_easy_setopt(transfer.get(), CURLOPT_URL, fmt::format("smtp://{}:{}", host, port).c_str());
    curl_easy_setopt(transfer.get(), CURLOPT_NOPROXY, "127.0.0.1,localhost");
    curl_easy_setopt(transfer.get(), CURLOPT_MAIL_FROM, from.c_str());
    curl_easy_setopt(transfer.get(), CURLOPT_MAIL_RCPT, envelope.get());
    curl_easy_setopt(transfer.get(), CURLOPT_READFUNCTION, ReadSome);
    // ReadSome shortens this view as it goes, so the view and the message must last until the
    // transfer returns.
    curl_easy_setopt(transfer.get(), CURLOPT_READDATA, &unsent);
    curl_easy_setopt(transfer.get(), CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(transfer.get(), CURLOPT_TIMEOUT, TIMEOUT_SECONDS);
    if (const CURLcode result = curl_easy_perform(transfer.get()); result != CURLE_OK) {
        throw std::runtime_error(fmt::format("The mail was not sent: {}", curl_easy_strerror(result)));
    }
}

} // namespace Engine
