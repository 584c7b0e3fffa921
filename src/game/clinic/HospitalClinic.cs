namespace Wendmoor.Core
{
    public sealed partial class HospitalReferenceHolder
    {
        /// <summary>Makes the clinic's patients and doctors.</summary>
        public ClinicAISpawner ClinicAI { get; set; } = null!;
    }
}

namespace Wendmoor.Map
{
    public sealed partial class HospitalAreasMapController
    {
        public Reception reception { get; private set; } = null!;

        void OpenReception(int level)
        {
            if (reception.IsAlive()) reception.IsoDestroy();
            reception = new SceneObject("Reception", Object).Add<Reception>();
            reception.Initialize(ReceptionPlaces.Read().position);
            reception.SetLevel(Math.Max(level, 0), false);
            if (IsShown) reception.Object.Add(new FirstSteps(reception));
        }

        /// <summary>Something to sit at or look at that nobody uses.</summary>
        public Decoration? GetAvailableDecoration(out Vector2i pos, out Rotation rot) => GetAvailableDecoration(out pos, out rot, [.. allDecorationsExceptLab]);
    }
}
