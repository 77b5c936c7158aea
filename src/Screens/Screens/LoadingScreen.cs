/*
 * A bare screen that adds only its name to Screen.
 */
namespace Nelvora.Game.Screens;

public class LoadingScreen : Screen
{
    public override string GetName() => "LoadingScreen";
}
