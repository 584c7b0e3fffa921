namespace Wendmoor.Core;

// Methods that play or stop one particular sound. There is one for every sound with a numeric id. Some aren't used, because the data of rooms and
// machines refers to sounds by name.
public sealed partial class SoundsController
{
    public void StartAmbulancev01() => PlaySound(0);
    public void StopAmbulancev01() => StopSound(0);
    public void PlayBalmLabSelect() => PlaySound(1);
    public void PlayCapsuleLabSelect() => PlaySound(3);
    public void PlayChildCured() => PlaySound(4);
    public void PlayChildCured2() => PlaySound(5);
    public void PlayCoinIncrease() => PlaySound(6);
    public void PlayCollectElixir() => PlaySound(7);
    public void PlaySeedElixir() => PlaySound("SowElixir");
    public void PlayDecoSelect() => PlaySound(8);
    public void PlayDripsLabSelect() => PlaySound(9);
    public void PlayElixirSelect() => PlaySound(10);
    public void PlayExtractLabSelect() => PlaySound(11);
    public void PlayEyeDropsLabSelect() => PlaySound(12);
    public void PlayFemaleAdultCured() => PlaySound(13);
    public void PlayFemaleDoctorRoomSelect() => PlaySound(14);
    public void PlayFizzyTabLabSelect() => PlaySound(15);
    public void PlayInhaleMistsLabSelect() => PlaySound(16);
    public void PlayJellyLabSelect() => PlaySound(17);
    public void PlayMaleAdultCured() => PlaySound(18);
    public void PlayMaleDoctorRoomSelect() => PlaySound(19);
    public void PlayNoseDropsLabSelect() => PlaySound(20);
    public void PlayObjectUpgrade() => PlaySound(21);
    public void PlayPatientCardOpen() => PlaySound(22);
    public void PlayPillLabSelect() => PlaySound(23);
    public void PlayPlantSelectv04() => PlaySound(24);
    public void PlayPositiveEnergyIncrease() => PlaySound(25);
    public void PlayProbeTableSelect() => PlaySound(26);
    public void PlayShotLabSelect() => PlaySound(27);
    public void PlayStorageIncrease() => PlaySound(28);
    public void PlaySyrupLabSelect() => PlaySound(29);
    public void PlayTubeHolderSelect() => PlaySound(30);
    public void PlayXPIncrease() => PlaySound(31);
    public void PlayBirds() => PlaySound(32);
    public void PlayBugs() => PlaySound(33);
    public void PlayCashing() => PlaySound(34);
    public void PlayConstruction() => PlaySound(35);
    public void PlayCough() => PlaySound(36);
    public void PlayDiamondSpend() => PlaySound(37);
    public void PlayDoctorsRoomCure() => PlaySound(38);
    public void PlayEmmaHint() => PlaySound(39);
    public void PlayRustle() => PlaySound(40);
    public void PlayTreatmentRoomCure() => PlaySound(41);
    public void PlayWater() => PlaySound(42);
    public void PlayWind() => PlaySound(43);
    public void PlayButtonClick2() => PlaySound(44);

    public void PlayCureInSlot() => PlaySound("CureInSlot");

    public void PlayMedicineReady() => PlaySound("MedicineReady");
    public void PlayElixirReady() => PlaySound("ElixirReady");
    public void PlayGoalReached() => PlaySound("GoalReached");

    public void PlayBubblePop() => PlaySound(46);
    public void PlayPopUp() => PlaySound(47);
    public void PlayPrizeCollect() => PlaySound(48);
    public void PlayBoxOpen() => PlaySound(49);
    public void PlayHit() => PlaySound(50);
    public void PlayReward() => PlaySound(51);
    public void PlayChooperIn() => PlaySound(52);
    public void PlayChooperOut() => PlaySound(53);
    public void PlayDeliveryCarIn() => PlaySound(54);
    public void PlayDeliveryCarOut() => PlaySound(55);
    public void StopDeliverySound() => StopSound(55);
    public void PlayPanaceaBubble() => PlaySound(56);
    public void PlayCheering() => PlaySound(57);
    public void PlayMagicPoof() => PlaySound(58);
    public void PlayPoof() => PlaySound(59);
    public void PlayAlert() => PlaySound(60);
    public void PlayInfoButton() => PlaySound(61);
    public void PlayLvlUp() => PlaySound(62);
    public void PlayFBCarHorn() => PlaySound(63);
    public void PlayFBEngine() => PlaySound(64);
    public void PlayChooperWait() => PlaySound(65);
    public void StopHeliWait() => StopSound(65);
    public void PlayFlyOutEpidemy() => PlaySound(66);
    public void PlayFlyTeaser() => PlaySound(67);
    public void StopFlyTeaser() => StopSound(67);
    public void PlayBubbleLottery() => PlaySound(68);
    public void PlayShortBubble() => PlaySound(69);
    public void PlayBubbleDie() => PlaySound(70);

    /// <param name="star">The index of the star. The first star of the day has index 0.</param>
    public void PlayDailyQuestStar(int star) => PlaySound(71 + Math.Clamp(star, 0, 2));

    public void PlayClockTicking() => PlaySound(74);
    public void PlayZip() => PlaySound(75);
    public void PlayMagicPoof2() => PlaySound(76);
    public void PlayFlyingStar() => PlaySound(77);
    public void PlaySeeding() => PlaySound(78);
    public void PlayShoveling() => PlaySound(79);
    public void PlayFaxMachine() => PlaySound(80);
    public void PlayMicroscopeLab() => PlaySound(81);
    public void PlayEventChest() => PlaySound(82);
    public void PlayEventPopUp() => PlaySound(83);
    public void PlayMicroscopeTutorial1() => PlaySound(84);
    public void PlayMicroscopeTutorial2() => PlaySound(85);
    public void PlayBacteria() => PlaySound(86);
    public void PlayDecontamination() => PlaySound(87);
    public void PlayPatientContaminated() => PlaySound(88);
    public void PlayPatientDecontaminated() => PlaySound(89);
    public void PlayDeer() => PlaySound(90);
    public void PlayEpidemyAmbient() => PlaySound(91);
    public void PlayFire() => PlaySound(92);
    public void PlayKeyboard() => PlaySound(93);
    public void PlayBird() => PlaySound(94);
    public void PlayElixirLab() => PlaySound(95);
    public void PlayFireLoop() => PlaySound(96);
    public void StopFireLoop() => StopSound(96);
    public void PlayChampagne() => PlaySound(97);
    public void PlayFriendsGift() => PlaySound(98);
    public void PlayPumpkinSmash() => PlaySound(99);
    public void PlayPatientHelpRequest() => PlaySound(100);
    public void PlayCollectVitamin() => PlaySound(101);
    public void BabyBorn() => PlaySound(102);
    public void PlayGiftClaim() => PlaySound(103);
    public void PlayLaborCover() => PlaySound(104);
    public void PlayBloodLab() => PlaySound(105);
    public void PlayCarChirp() => PlaySound(106);
    public void PlayCarAlarm() => PlaySound(107);
}
