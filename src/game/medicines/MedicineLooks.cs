using Wendmoor.Art;

namespace Wendmoor.Medicines;

public static class MedicineLooks
{
    extension(MedicineIcons)
    {
        public static IconArt Of(MedicineRef medicine) => MedicineIcons.Of(medicine.type.ToString(), medicine.id);
    }
}
