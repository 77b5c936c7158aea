namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>Lets the game run faster when the player taps during a long celebration, until that is over.</summary>
public static class Haste
{
    private const float Speed = 5;

    public static void Begin() => GameHost.Current.Clock.Scale = Speed;
    public static void End() => GameHost.Current.Clock.Scale = 1;
}
