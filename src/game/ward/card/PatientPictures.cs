using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The pictures of whoever lies in a bed: this very person, in pyjamas, as ill as they look on the map.</summary>
static class PatientPictures
{
    extension(HospitalCharacterInfo who)
    {
        /// <summary>Head and shoulders.</summary>
        public string Portrait => Portraits.Name(PersonGroup.WardClothes, who.Looks.Race, who.Looks.Gender, who.Looks.Head, who.IsVIP ? 1 : 0, Mood.Ill, who.SeenAilment);

        Ailment SeenAilment => who.Get<Person>()?.Ailment ?? Ailment.None;

        /// <summary>From head to foot, in two halves.</summary>
        public string Whole(bool isLowerHalf) => PyjamaPictures.Name(who.Looks.Race, who.Looks.Gender, who.Looks.Head, who.IsVIP, Mood.Ill, who.SeenAilment, isLowerHalf);
    }
}
