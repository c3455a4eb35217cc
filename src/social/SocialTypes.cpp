/*
 * Tells the engine's type registry about the social components and descriptions, from gifts and
 * friends to leaderboards and screens. One function does all of it, and each call to Add takes a
 * whole list of types. A type added to these features has to be named here too if this function is
 * to register it.
 */
#include "social/SocialTypes.h"

#include "engine/reflect/TypeRegistry.h"
#include "social/GameCenterManager.h"
#include "social/friends/FriendPicture.h"
#include "social/friends/FriendsContent.h"
#include "social/friends/FriendsExpandedList.h"
#include "social/friends/FriendsOnNode.h"
#include "social/friends/ProfileDialog.h"
#include "social/gifts/GiftDescription.h"
#include "social/leaderboards/LeaderBoardDescription.h"
#include "social/leaderboards/PerLevelLeaderBoardCells.h"
#include "social/leaderboards/PerLevelLeaderBoardContainer.h"
#include "social/leaderboards/PerLevelLeaderBoardWidget.h"
#include "social/screens/FriendSelectorDialog.h"
#include "social/screens/GiftMessageDialog.h"
#include "social/screens/GiftWidgets.h"
#include "social/screens/GiftsPage.h"
#include "social/screens/MessageCell.h"
#include "social/screens/MessageCenter.h"
#include "social/screens/RequestsPage.h"

namespace Tessarine {

void RegisterSocialTypes(Engine::TypeRegistry& types)
{
    types.Add<GiftDescription, GiftItemList, OpenGraphObjectDescription, OpenGraphObjectList>();
    types.Add<GameCenterManager>();
    // PlayerProfileInitializer has no include of its own, as it is declared beside FriendPicture.
    // FriendsContent needs the prefix because it lives in the nested namespace Map.
    types.Add<FriendPicture, PlayerProfileInitializer, FriendListCell, Map::FriendsContent>();
    types.Add<FriendsOnNode, FriendsExpandedList, ProfileDialog, ProfileDialogCell>();
    types.Add<LeaderBoardDescription, PerLevelLeaderBoardWidget, PerLevelLeaderBoardLogin, AboveLeaderBoard>();
    types.Add<PerLevelLeaderBoardContainer, PerLevelLeaderBoardCellPlayer, PerLevelLeaderBoardCellStars>();
    types.Add<PerLevelLeaderBoardCellFacebook>();
    types.Add<FriendSelectorDialog, FriendSelectorCell, GiftMessageDialog, GiftOfTheDayWidget, GiftReceipt,
              InviteFriendsButton>();
    types.Add<Map::MessageCenterContent, MessageCenter, MessagesBadge, GiftsPage, RequestsPage, MessageCell>();
}

} // namespace Tessarine
