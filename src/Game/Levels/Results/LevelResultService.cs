using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;

namespace Levels.Results;

public enum LevelKind { None, Normal, Daily, Lucky }
public enum LevelResultKind { None, Lose, Win, Revive }

/// <summary>The player is through with a level, whatever its end was.</summary>
public sealed class LevelConcludedSignal : Signal;

public interface IReadonlyLevelResultData
{
    LevelResultKind LevelResultKind { get; }
    LevelKind LevelKind { get; }
}

public sealed record LevelResultData(LevelResultKind LevelResultKind, LevelKind LevelKind) : IReadonlyLevelResultData;

public interface ILevelResultService
{
    void Register(Action<IReadonlyLevelResultData> listener);
    void Unregister(Action<IReadonlyLevelResultData> listener);
    void OnLevelResult(LevelKind levelKind, LevelResultKind levelResultKind);
}

/// <summary>Keeps the last report about a level until the level is concluded.</summary>
public sealed class LevelResultService : ILevelResultService, IService
{
    private static readonly LevelResultData Nothing = new(LevelResultKind.None, LevelKind.None);

    private Action<IReadonlyLevelResultData>? _listeners;
    private LevelResultData _data = Nothing;

    public void Register(Action<IReadonlyLevelResultData> listener) => _listeners += listener;
    public void Unregister(Action<IReadonlyLevelResultData> listener) => _listeners -= listener;
    public void OnLevelResult(LevelKind levelKind, LevelResultKind levelResultKind) => _data = new(levelResultKind, levelKind);

    public Task InitializeAsync()
    {
        SignalBus.Get<LevelConcludedSignal>().Subscribe(Conclude);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<LevelConcludedSignal>().Unsubscribe(Conclude);
        return Task.CompletedTask;
    }

    private void Conclude()
    {
        _listeners?.Invoke(_data);
        _data = Nothing;
    }
}

public sealed class LevelResultCommand(LevelKind levelKind, LevelResultKind levelResultKind)
{
    public void Execute() => NelvoApplication.RootContainer.Resolve<ILevelResultService>().OnLevelResult(levelKind, levelResultKind);
}

[RootInstaller]
public sealed class LevelResultInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelResultService>().AsInterfaces().Single();
}
