using Wendmoor.Art;

namespace Wendmoor.Medicines;

public static class MedicineIconExtensions
{
    extension(MedicineIcons)
    {
        public static IconArt Of(MedicineRef medicine) => MedicineIcons.Get(medicine.type.ToString(), medicine.id);
    }
}
