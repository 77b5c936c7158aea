using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Screens.Samples;

/// <summary>Shows a screen with its sample's arguments, over nothing else.</summary>
public static class SampleOpening
{
    public static SceneObject Open(Screen screen, ScreenArguments arguments) => Screen(DaySky()).Add(screen.SceneObject).Add(new SceneObject("Opener").With(new Opener(screen, arguments)));

    private sealed class Opener(Screen screen, ScreenArguments arguments) : Component
    {
        protected override void OnStart()
        {
            screen.OnLoad();
            screen.Activate(arguments);
        }
    }
}
