namespace Nelvora.Game.Screens;

/// <summary>A screen without a look of its own: LoadingPanel is what players see.</summary>
public class LoadingScreen : Screen
{
    public override string GetName() => "LoadingScreen";
}
