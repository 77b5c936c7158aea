using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.GameLoop;

public enum LevelState { LevelWon, LevelFailed, LevelCancelled, InLevel, Other }

/// <summary>Carries one level from its start to its end.</summary>
public class LevelManager : Component
{
    private static readonly PerRun<LevelManager?> Current = new(() => null);

    public static LevelManager? Instance
    {
        get => Current.Value;
        protected set => Current.Value = value;
    }

    public LevelState levelState { get; protected set; } = LevelState.Other;
}
