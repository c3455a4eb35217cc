/*
 * Sends mail to a small SMTP server in the same process and compares the bytes it heard.
 * Mail::Send blocks while it waits for replies, so it runs on its own thread while the test thread
 * calls Serve again and again. The second test needs no server and looks at the composed message
 * alone.
 */
#include "engine/net/Mail.h"

#include "engine/net/Tcp.h"

#include <array>
#include <future>

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::HasSubstr;

/// An SMTP server that agrees to everything.
class MailServer {
public:
    int Port() const { return listener.Port(); }

    // May be called repeatedly: it returns when there is no client or nothing to read, and the
    // next call goes on from there. It reads single bytes so that Answer sees every line end as it
    // arrives.
    void Serve()
    {
        if (!client && (client = listener.Accept())) {
            client->Write("220 ready\r\n");
        }
        std::array<char, 1> letter{};
        while (client && !heard.ends_with("QUIT\r\n") && client->Read(letter) == 1) {
            heard += letter.front();
            Answer();
        }
    }

    std::string heard;

private:
    void Answer()
    {
        // Has to come before the general case, since this line ends in a line break too. From here
        // on only a lone dot ends the input, so the lines of the text get no reply.
        if (heard.ends_with("DATA\r\n")) {
            lineEnd = "\r\n.\r\n";
            client->Write("354 go on\r\n");
        } else if (heard.ends_with(lineEnd)) {
            lineEnd = "\r\n";
            client->Write("250 ok\r\n");
        }
    }

    // Port 0 lets the system pick a free port, which Port() then reports.
    TcpListener listener{0};
    std::unique_ptr<TcpConnection> client;
    std::string lineEnd = "\r\n";
};

TEST(MailTest, ReachesEveryRecipientAndALoneDotDoesNotEndIt)
{
    MailServer server;
    const Mail mail{"a@example.org", {"b@example.org", "c@example.org"}, "Hello", "one\n.\ntwo"};
    auto sending = std::async(std::launch::async, [&] { mail.Send("127.0.0.1", server.Port()); });
    while (sending.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) {
        server.Serve();
    }

    EXPECT_NO_THROW(sending.get());
    EXPECT_THAT(server.heard, HasSubstr("RCPT TO:<b@example.org>\r\nRCPT TO:<c@example.org>\r\n"));
    // The lone dot of the text is sent doubled, as a single one would end the message early.
    EXPECT_THAT(server.heard, HasSubstr("\r\n\r\none\r\n..\r\ntwo\r\n.\r\n"));
}

TEST(MailTest, TextCannotAddHeaders)
{
    Mail mail{"a@example.org", {"b@example.org", "c@example.org"}, "Hello", "one\ntwo"};
    EXPECT_THAT(mail.Message(), HasSubstr("To: b@example.org, c@example.org\r\n"));
    EXPECT_THAT(mail.Message(), testing::EndsWith("\r\n\r\none\r\ntwo\r\n"));
    // A line break in the subject would start a header of its own, so composing the message must
    // throw.
    mail.subject = "Hello\r\nBcc: d@example.org";
    EXPECT_THROW(mail.Message(), std::invalid_argument);
}

} // namespace
} // namespace Engine
