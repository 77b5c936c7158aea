using Nelvora.Game.LevelScreens.Confirmation;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Says that the board can be seen while a finger holds the shade, and makes it so.</summary>
public sealed class AreYouSureTapToSeeTheBoardComponentView : Component
{
    private readonly SceneObject tapToSeeTheBoardComponent;
    private readonly OnTapViewComponent _hold;

    /// <param name="shade">The part that the finger holds.</param>
    /// <param name="covers">Parts that fade out together with this text.</param>
    /// <param name="held">A finger has come, or gone.</param>
    public AreYouSureTapToSeeTheBoardComponentView(SceneObject shade, SceneObject covers, Action<bool>? held = null)
    {
        tapToSeeTheBoardComponent = Row(24, Icon("search", 74), Hugging(Label("Hold to see the board", Words, 0), 860)).At(0, 0);
        Group(720, 130, tapToSeeTheBoardComponent).With(this);
        _hold = shade.Add(new OnTapViewComponent(covers, tapToSeeTheBoardComponent) { Enabled = false, Held = held });
    }

    public void EnableTapToSeeTheBoard() => SetActive(true);
    public void SetActive(bool isActive) => _hold.Enabled = SceneObject.Active = isActive;
}

/// <summary>The place for the offer of a bundle.</summary>
public abstract class AreYouSureBannerComponentView : Component
{
    public abstract void InitializeBundle(AreYouSureViewData viewData);
}
