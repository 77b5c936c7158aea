using Nelvora.Core.StartUp;

namespace Nelvora.Game.Levels;

public enum LevelKind { None, Normal, Daily, Lucky }

/// <summary>How the level ended. Pre-boosters have a type of the same name with other numbers.</summary>
public enum LevelResultKind { None, Lose, Win, Revive }

public interface IReadonlyLevelResultData
{
    LevelResultKind LevelResultKind { get; }
    LevelKind LevelKind { get; }
}

/// <summary>The level is over for good: won, or given up.</summary>
public sealed class LevelConcludedSignal : Signal;

/// <summary>Tells its listeners how a level ended, once nothing can change it any more.</summary>
public interface ILevelResultService
{
    void Register(Action<IReadonlyLevelResultData> listener);
    void Unregister(Action<IReadonlyLevelResultData> listener);

    /// <summary>The last report before the end counts.</summary>
    void OnLevelResult(LevelKind levelKind, LevelResultKind levelResultKind);
}

public sealed class LevelResultService : GameService, ILevelResultService
{
    private sealed record LevelResultData(LevelKind LevelKind, LevelResultKind LevelResultKind) : IReadonlyLevelResultData;

    private static readonly LevelResultData Nothing = new(LevelKind.None, LevelResultKind.None);

    private Action<IReadonlyLevelResultData>? _listeners;
    private LevelResultData _last = Nothing;

    public override Task InitializeAsync()
    {
        Listen<LevelConcludedSignal>(NotifyListeners);
        return Task.CompletedTask;
    }

    public void Register(Action<IReadonlyLevelResultData> listener) => _listeners += listener;
    public void Unregister(Action<IReadonlyLevelResultData> listener) => _listeners -= listener;
    public void OnLevelResult(LevelKind levelKind, LevelResultKind levelResultKind) => _last = new LevelResultData(levelKind, levelResultKind);

    private void NotifyListeners()
    {
        var result = _last;
        _last = Nothing;
        _listeners?.Invoke(result);
    }
}

/// <summary>Tells <see cref="ILevelResultService"/> how a level has ended. It doesn't end the level.</summary>
public sealed class LevelResultCommand(LevelKind levelKind, LevelResultKind levelResultKind)
{
    public void Execute() => ServiceLocator.Get<ILevelResultService>()!.OnLevelResult(levelKind, levelResultKind);
}

[RootInstaller]
public sealed class LevelResultInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelResultService>().AsInterfaces().Single();
}
