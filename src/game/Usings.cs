// These namespaces are available in every file of the game.
global using Wendmoor.Backend;
global using Wendmoor.Balance;
global using Wendmoor.Characters;
global using Wendmoor.Core;
global using Wendmoor.Hospital;
global using Wendmoor.Hospital.Connectors;
global using Wendmoor.IsoEngine;
global using Wendmoor.LiveOps;
global using Wendmoor.Map;
global using Wendmoor.Mastership;
global using Wendmoor.Medicines;
global using Wendmoor.Progress;
global using Wendmoor.Saving;
global using Wendmoor.Shop;
global using Wendmoor.Social;
global using Wendmoor.Platform.Ui;
global using Wendmoor.SimpleUI;
global using ReminderKind = Wendmoor.LiveOps.ExternalRoomEndBuildLocalNotification.Type;
