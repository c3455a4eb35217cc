#pragma once

namespace Tessarine::Events {

/// A hub's opening animation has ended, and it covers the screen.
struct LiveHubOpened {};

/// A hub has begun to close.
struct LiveHubClosing {};

} // namespace Tessarine::Events
