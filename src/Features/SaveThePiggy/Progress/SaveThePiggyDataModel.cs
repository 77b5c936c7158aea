using Core.Data.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The player's saved stages, for all events.</summary>
public sealed class SaveThePiggyData
{
    /// <summary>In milliseconds of the server's clock, or 0 if the next attempt can begin at once.</summary>
    public long CooldownResetAt;

    /// <summary>In the order in which they were won.</summary>
    public List<SaveThePiggyCompletedStage> CompletedStages = [];
    public bool HasNotification;

    /// <summary>The number of attempts at the current stage.</summary>
    public int AttemptNum;
}

public interface ISaveThePiggyBalance
{
    List<SaveThePiggyCompletedStage> GetCompletedStages();
    void SetCooldownResetAt(long cooldownResetAt);
    long GetCooldownResetAt();
    void AddCompletedStage(SaveThePiggyCompletedStage stage);
    void ClearAllProgress();
    int GetAttemptNum();
    void IncrementAttemptNum();
    void ResetAttemptNum();
    bool GetHasNotification();
    void SetHasNotification(bool hasNotification);
}

public sealed class SaveThePiggyDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<SaveThePiggyData>(dataModelDirtyObserver, fileSystem, logger, nameof(SaveThePiggyDataModel)), ISaveThePiggyBalance
{
    public List<SaveThePiggyCompletedStage> GetCompletedStages() => Data.CompletedStages ??= [];
    public long GetCooldownResetAt() => Data.CooldownResetAt;
    public int GetAttemptNum() => Data.AttemptNum;
    public bool GetHasNotification() => Data.HasNotification;

    public void SetCooldownResetAt(long cooldownResetAt) => Keep(data => data.CooldownResetAt = cooldownResetAt);
    public void AddCompletedStage(SaveThePiggyCompletedStage stage) => Keep(_ => GetCompletedStages().Add(stage));
    public void ClearAllProgress() => Keep(static data => (data.CompletedStages, data.CooldownResetAt, data.AttemptNum) = ([], 0, 0));
    public void IncrementAttemptNum() => Keep(static data => data.AttemptNum++);
    public void ResetAttemptNum() => Keep(static data => data.AttemptNum = 0);
    public void SetHasNotification(bool hasNotification) => Keep(data => data.HasNotification = hasNotification);

    private void Keep(Action<SaveThePiggyData> change)
    {
        change(Data);
        Save();
    }
}

/// <summary>The same data in the backend. Unseen news of the lobby stay on the device.</summary>
public sealed class SaveThePiggyState : StateServiceBase<SaveThePiggyStateData>
{
    public SaveThePiggyState(ILogger logger) : base(logger) => DataModelScope = [typeof(SaveThePiggyData)];

    public override string Domain => "saveThePiggy";
    public override bool IsMigratedFromLegacy => false;

    protected override SaveThePiggyStateData SerializeInternal(IDataModelProvider provider)
    {
        var data = provider.Get<SaveThePiggyData>()!;
        return new SaveThePiggyStateData
        {
            CooldownResetAt = data.CooldownResetAt,
            CompletedStages = CopyOf(data.CompletedStages),
            AttemptNum = data.AttemptNum,
        };
    }

    protected override void Deserialize(SaveThePiggyStateData record, IDataModelProvider provider)
    {
        var data = provider.Get<SaveThePiggyData>()!;
        // If the record shows other progress, the player has played on another device and seen the news there. Otherwise the record is this
        // device's own, which comes back at each start.
        data.HasNotification &= (data.AttemptNum, data.CompletedStages?.Count ?? 0) == (record.AttemptNum, record.CompletedStages?.Count ?? 0);
        data.CooldownResetAt = record.CooldownResetAt;
        data.AttemptNum = record.AttemptNum;
        data.CompletedStages = CopyOf(record.CompletedStages);
    }

    private static List<SaveThePiggyCompletedStage> CopyOf(List<SaveThePiggyCompletedStage>? stages) =>
        stages?.ConvertAll(static stage => new SaveThePiggyCompletedStage { Id = stage.Id, Index = stage.Index, Stars = stage.Stars }) ?? [];
}

[RootInstaller]
public sealed class SaveThePiggyStateInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<SaveThePiggyDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<SaveThePiggyState>().AsInterfaces().Single();
    }
}
