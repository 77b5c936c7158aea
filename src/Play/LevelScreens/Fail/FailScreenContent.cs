using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>One thing that the player would lose together with the level. Only used if <c>are_you_sure_new_logic</c> is false.</summary>
public abstract class FailScreenContent : Component
{
    internal const float PictureHeight = Setback.Height, Height = PictureHeight + 190;

    /// <summary>Pictures are drawn for a place of their own.</summary>
    private const float Width = 900, PictureScale = 0.9f, Aside = 190;
    private readonly ScenarioBase _intro;

    protected FailScreenContent(SceneObject picture, string text) : this(Sad("bear", 370, -Aside), [Pop(picture), Wiggle(picture, 7)], text)
    {
        var place = Group(0, 0, picture.At(0, 0)).At(Aside, -20);
        place.Transform.LocalScale = new(PictureScale);
        SceneObject.Add(place);
    }

    protected FailScreenContent(SceneObject scene, ScenarioBase intro, string text)
    {
        Group(Width, PictureHeight, scene, AreYouSureContentViewBase.Below(text)).Off().With(this);
        _intro = intro;
    }

    /// <summary>Asked only when its turn has come.</summary>
    public virtual bool ShouldDisplay() => true;

    /// <summary>The name for reports.</summary>
    public virtual string GetName() => GetType().Name;

    public virtual void Activate()
    {
        SceneObject.Active = true;
        _intro.ExecuteSafe();
    }

    public virtual void Deactivate() => SceneObject.Active = false;

    protected static SceneObject Picture(string icon) => Icon(icon, 350);
}
