using Levels;
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The animal that welcomes the player to an area: the one that the player has chosen, in the area's clothes.</summary>
internal sealed class AreaHost : GameView
{
    public const float Size = 160;

    /// <summary>Long ears leave less room for the face: its eyes are lower than this.</summary>
    private const float LongEared = 0.15f;

    private readonly Animal _animal;
    private readonly RectTransform _hat;
    private readonly float _aboveEyes;
    private readonly string _own;
    private IPlayerCredentialsService _credentials = null!;

    /// <param name="animal">Welcomes players who haven't chosen one.</param>
    /// <param name="hat">What it wears on its head.</param>
    /// <param name="aboveEyes">The distance from the eyes to the middle of the hat, as a share of the animal's size.</param>
    public AreaHost(Animal animal, string hat, float aboveEyes)
    {
        var icon = Icon(hat, Size * 0.56f).At(0, 0);
        _animal = animal;
        _hat = Placing.RectOf(icon);
        _aboveEyes = aboveEyes;
        _own = animal.Kind;
        animal.Head.Add(icon);
        PlaceHat();
    }

    [Inject]
    public void Receive(IPlayerCredentialsService credentials) => _credentials = credentials;

    protected override void OnStart()
    {
        _credentials.OnCredentialEntered += ShowChosen;
        AtEnd(() => _credentials.OnCredentialEntered -= ShowChosen);
        ShowChosen();
    }

    private void ShowChosen()
    {
        if (_credentials.IsEntered()
            && GameHost.Current.Part<ContentResources>().Load<string[]>("avatars")?.ElementAtOrDefault(_credentials.GetPlayerIconId()) is { } chosen)
            Become(chosen);
    }

    /// <summary>
    /// If another inhabitant looks the same, the two change places. One that is at work there keeps its place, and
    /// the area's own animal welcomes the player.
    /// </summary>
    private void Become(string kind)
    {
        var all = SceneObject.GetInParents<ContentBlockBackgroundView>()?.Island.GetAllInChildren<Animal>(includeInactive: true) ?? [];
        if (all.Any(other => other.Kind != kind && other.Picture.StartsWith(kind, StringComparison.Ordinal)))
            kind = _own;
        var former = _animal.Kind;
        if (kind == former)
            return;
        foreach (var other in all)
        {
            if (other.Kind == kind)
                other.Show(other.Picture.Replace(kind, former, StringComparison.Ordinal));
        }
        _animal.Show(Stance.Welcoming.Of(kind));
        PlaceHat();
    }

    private void PlaceHat()
    {
        var eyes = EyesOf(_animal.Picture);
        // In the middle, the hat would hide long ears, so it hangs on one of them.
        var aside = eyes < LongEared && _aboveEyes > 0 ? 1 : 0;
        _hat.AnchoredPosition = Size * new Vector2(-0.15f * aside, eyes + _aboveEyes - 0.03f * aside);
        _hat.LocalAngles = new Vector3(0, 0, 5 * aside);
    }
}
