namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A level's popup has its "Play" where the lobby has its own, also where it grows: a second tap at the same place never closes it.
/// </summary>
/// <param name="playMiddle">The middle of the "Play" button, from the popup's lower edge.</param>
public sealed class PlayInPlace(float playMiddle) : Component, IEachFrame
{
    private static readonly float Place = Pieces.PlayBottom + Pieces.PlayHeight(isLarge: true) / 2;

    public void EachFrame() => SceneObject.Bottom(Place / SceneObject.Get<GrowsInWideWindow>()!.Growth - playMiddle);
}
