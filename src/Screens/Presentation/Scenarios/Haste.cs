using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>Who taps during a long moment has seen enough of it: the game goes faster until it is over.</summary>
public static class Haste
{
    private const float Speed = 5;

    public static void Begin() => GameHost.Current.Clock.Scale = Speed;
    public static void End() => GameHost.Current.Clock.Scale = 1;
}
