namespace Wendmoor.SimpleUI;

public enum UIElementType
{
    defaultType = 0, addFriends = 1, enterCode = 2, friendAddingResult = 3, hostPopup = 4, mainPatientCard = 5, patientCard = 6, epidemyOn = 7,
    epidemyOff = 8, chooseAccount = 9, expand = 10, storage = 11, storageUpgrade = 12, panaceaCollector = 13, panaceaCollectorUpgrade = 14,
    children = 15, achievement = 16, patientZero = 17, info = 18, storageFull = 19, nextLevel = 20, diagnosisQueue = 21, renovate = 22,
    pharmacy = 23, modifyOffer = 24, globalOffers = 25, lockedFeature = 26, boosterInfo = 27, bosterMenu = 28, casesMenu = 29, settings = 30,
    caseOpening = 31, bilboardAd = 32, vip = 33, connectFb = 34, buyBundle = 35, buyResources = 36, welcome = 37, bubbleBoy = 38,
    updateReward = 39, dailyQuestDaily = 40, eventPopup = 41, advancedSettings = 42, exit = 43, report = 44, languageSettings = 45, rate = 46,
    replaceDailyTask = 47, credits = 48, gameEvent = 49, createOffer = 50, signCustomization = 51, dailyDealConfirmation = 52, boosterStarts = 53,
    achivementUnlocked = 54, eventGoalReached = 55, objectivesInfo = 57, breastCancerFundation = 58, treatmentHelpDonate = 59,
    treatmentSendPusches = 60, treatmentHelpSummary = 61, buyLootbox = 62, bundlePurchaseConfirmation = 63, vitaminMakerUpgrade = 64,
    vitaminMakerUpgradeConfirmation = 65, acceptReject = 66, vitamineCollectorInfo = 67, vitaminsMakerRefilment = 68, mailbox = 69,
    coinPurchaseConfirmation = 70, maternityStatus = 71, dailyQuestAndReward = 72, iapShop = 73, upgradeVip = 74, levelUp = 75,
    notificationsSettings = 76, maternityInfo = 77, patientCardMaternity = 78, baby = 79, nurseRoomMaternity = 80, vitaminCollector = 81,
    boxOpening = 82, shopDrawer = 83, friendsDrawer = 84,
    /// <summary>
    /// For popups that open and close without raising <see cref="UIElement.onUIElementOpen"/> and <see cref="UIElement.onUIElementExit"/>.
    /// </summary>
    ignore = 85,
    loseConnection = 86, globalEventCenter = 87, eventEnded = 88, nextEventIn = 89, crossPromotion = 90, fb_noSupport = 91,
}
