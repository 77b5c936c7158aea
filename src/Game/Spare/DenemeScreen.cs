/*
 * Builds a screen from the shared Screen() piece with nothing placed on it, and names it after its
 * class.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>An empty one, to try things on.</summary>
public sealed class DenemeScreen : Screen
{
    [Template("DenemeScreen")]
    public DenemeScreen() => Screen().With(this);

    public override string GetName() => nameof(DenemeScreen);
}
