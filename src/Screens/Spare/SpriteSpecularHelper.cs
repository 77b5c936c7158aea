namespace Nelvora.Game.Screens.Moving;

/// <summary>Gives the picture of its object a glint that follows the two directions. Only the gallery shows it.</summary>
public sealed class SpriteSpecularHelper : Component, IAfterFrame
{
    public float shininess = 0.15f;
    public Vector3 lightUp = Vector3.UnitY, lightRight = Vector3.UnitX;

    private Image? _image;

    public void AfterFrame()
    {
        var shine = new Shine(lightUp, lightRight, shininess);
        if (_image != null && _image.Shine != shine)
            _image.Shine = shine;
    }

    /// <summary>A picture that has its own light keeps it.</summary>
    protected override void OnEnable()
    {
        _image = SceneObject.Get<Image>();
        if (_image?.Shine is { } own)
        {
            lightUp = own.Up;
            lightRight = own.Right;
        }
    }

    protected override void OnDisable()
    {
        if (_image != null)
            _image.Shine = null;
    }
}
