using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Environment;

/// <summary>The parts of a stage work without a controller. This one only logs when a stage starts and ends.</summary>
public abstract class SaveThePiggyEnvironmentController : ISaveThePiggyStageController
{
    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState) =>
        Log.Info($"[{GetType().Name}] Stage started (stub)");
    public void DeinitializeStage() => Log.Info($"[{GetType().Name}] Stage deinitialized (stub)");
}

public sealed class SaveThePiggyBlockerController : SaveThePiggyEnvironmentController;

public sealed class SaveThePiggyHazardController : SaveThePiggyEnvironmentController;

public sealed class SaveThePiggyHelperController : SaveThePiggyEnvironmentController;
