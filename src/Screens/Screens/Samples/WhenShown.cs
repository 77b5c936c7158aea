namespace Nelvora.Game.Screens.Samples;

/// <summary>Fills an example as soon as it lives.</summary>
public sealed class WhenShown(Action fill) : Component
{
    protected override void OnStart() => fill();
}
