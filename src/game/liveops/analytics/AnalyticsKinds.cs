namespace Wendmoor.LiveOps;

// Most of these names are sent to the analytics service, so they must not be changed.

public enum CurrentIAPFunnel { PopUp, MissingResources, VirtualGoods, MissingDiamonds }

public enum AnalyticsFunnel { IAPMissingResources, IAPMissingDiamonds, IAPPopUp, IAPVirtualGoods, Booster, VIP, BillboardAd, Tutorial, Level }

public enum AnalyticsBuildingAction { Build, Stored, Restored, Upgrade }

public enum AnalyticsBubbleBoyAction { Open, GameStarted, PopMore }

public enum AnalyticsDailyQuestAction { TaskCompleted, TaskFailed, QuestFinished, WeekFinished, RewardOpened }

public enum AnalyticsLoadingStep { None, GameLoaded, GamePaused, GameResumed, ErrorAlert }

public enum AnalyticsPatientAction { DoctorCured, BedCured, BedDismissed }

public enum SocialHelpAction { GiveHelpPlantation, RequestHelpPlantation, GiveHelpEpidemy, RequestHelpEpidemy }

public enum SocialServiceAction { Connect, Disconnect, Enter, Invite }

public enum SocialServiceType { Facebook, GameCenter, GooglePlayGames, KTPlay }

/// <summary>Where in the game an account of a social service was connected or disconnected.</summary>
public enum SocialEntryPoint { None, Auto, ChooseHospital, Achievements, Settings, FriendsDrawer, AddFriends, Car, FBPopUp, TreatmentSendPushesPopup }

public enum friendSource { ViaCode, InviteAccepted }

public enum IAPResult { PURCHASE, CANCEL, FRAUD }
