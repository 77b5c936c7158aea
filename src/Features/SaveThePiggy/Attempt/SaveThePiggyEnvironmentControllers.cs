using Nelvora.Engine.Hosting;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Environment;

/// <summary>What lies on a stage looks after itself. The log only tells from when to when it did.</summary>
public abstract class SaveThePiggyEnvironmentController : ISaveThePiggyStageController
{
    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState) => Log.Info($"[{GetType().Name}] Stage started (stub)");
    public void DeinitializeStage() => Log.Info($"[{GetType().Name}] Stage deinitialized (stub)");
}

public sealed class SaveThePiggyBlockerController : SaveThePiggyEnvironmentController;

public sealed class SaveThePiggyHazardController : SaveThePiggyEnvironmentController;

public sealed class SaveThePiggyHelperController : SaveThePiggyEnvironmentController;
