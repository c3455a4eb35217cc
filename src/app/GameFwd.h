#pragma once

// The game's types that the shell hands around without looking inside them.

namespace Kestro::Audio {
class SoundManager;
} // namespace Kestro::Audio

namespace Tessarine {

class CampaignList;
class ChainEvent;
class DeepLinkController;
class FacebookRequestManager;
class GoalDescription;
class IAchievement;
class IDPersistor;
class IFile;
class LevelDescription;
class LossDescription;
class MTXDecider;
class SocialTrackedData;

namespace Meta {
class ILuckModifier;
class IMetagame;
class IPlayerProfile;
} // namespace Meta

namespace Model {
class ModelCell;
} // namespace Model

namespace View {
class ViewBoard;
class ViewCell;
} // namespace View

} // namespace Tessarine
