using Nelvora.Engine.Containers;

namespace Modules.RewardMultiplier;

/// <summary>A while in which levels pay twice as much.</summary>
public interface IRewardMultiplierService
{
    void ApplyMultiplier(TimeSpan duration);

    /// <summary>For the running level: what counts is how it was when the level began.</summary>
    int GetMultiplier();
    int GetDynamicCurrencyMultiplier(string currencyName);
    void StartLevel();
    void EndLevel();
    bool TryGetRemainingSeconds(out TimeSpan remaining);
}

/// <summary>Nothing gives such a while yet.</summary>
public sealed class NoRewardMultiplier : IRewardMultiplierService
{
    public void ApplyMultiplier(TimeSpan duration) => throw new NotSupportedException("rewards can't be multiplied yet");
    public int GetMultiplier() => 1;
    public int GetDynamicCurrencyMultiplier(string currencyName) => 1;
    public void StartLevel() { }
    public void EndLevel() { }

    public bool TryGetRemainingSeconds(out TimeSpan remaining)
    {
        remaining = TimeSpan.Zero;
        return false;
    }
}

[RootInstaller]
public sealed class RewardMultiplierInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NoRewardMultiplier>().AsInterfaces().Single();
}
