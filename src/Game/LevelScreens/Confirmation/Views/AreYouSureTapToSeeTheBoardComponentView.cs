/*
 * Shows a hint row inside a touch area and hands the covers to an OnTapViewComponent, which fades
 * them while the area is held.
 */
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Tutorials;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Held down, it lets the board be seen.</summary>
public sealed class AreYouSureTapToSeeTheBoardComponentView : Component
{
    private readonly SceneObject tapToSeeTheBoardComponent;

    /// <param name="covers">Fades away meanwhile.</param>
    public AreYouSureTapToSeeTheBoardComponentView(SceneObject covers)
    {
        tapToSeeTheBoardComponent = Row(24, Icon("search", 74), Hugging(Label("Hold to see the board", Words, 0), 560)).At(0, 0);
        Group(720, 130, tapToSeeTheBoardComponent).With(new OnTapViewComponent(covers)).With(this);
        // Invisible, yet it catches touches, so the whole 720 by 130 area reacts and not only icon
        // and text. It comes after With(this), which ties this component to the group.
        SceneObject.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
    }

    public void EnableTapToSeeTheBoard() => SetActive(true);
    /// <summary>
    /// Switches the whole group, so the touch area goes away together with the hint.
    /// </summary>
    public void SetActive(bool isActive) => SceneObject.Active = isActive;
}

/// <summary>Where the offer of a bundle stands.</summary>
public abstract class AreYouSureBannerComponentView : Component
{
    public abstract void InitializeBundle(AreYouSureViewData viewData);
}
