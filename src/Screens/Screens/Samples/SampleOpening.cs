using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Shows a screen with its sample's arguments.</summary>
public static class SampleOpening
{
    /// <param name="screen">It opens at once.</param>
    /// <param name="arguments">For it.</param>
    /// <param name="behind">By default only the sky.</param>
    public static SceneObject Open(Screen screen, ScreenArguments arguments, SceneObject? behind = null) => Screen(behind ?? DaySky()).Add(screen.SceneObject).Add(new SceneObject("Opener").With(new Opener(screen, arguments)));

    private sealed class Opener(Screen screen, ScreenArguments arguments) : Component
    {
        protected override void OnStart()
        {
            screen.OnLoad();
            screen.Activate(arguments);
        }
    }
}
