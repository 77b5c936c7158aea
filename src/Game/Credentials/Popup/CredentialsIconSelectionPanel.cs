/*
 * Offers pictures in a scrolling grid and keeps the id of the chosen one. Construct must hand over
 * the services before Initialize, which rebuilds the grid, decides between the sign-in button and
 * the social picture, and selects the current picture. A press on a tile comes back through
 * Select, which marks that tile, unmarks the others and raises Selected. Initialize can run again,
 * for instance after a sign-in, since it clears the old tiles first.
 */
using FeatureToggles.Runtime;
using Modules.LiveEvent.Scripts;
using Nelvora.Engine;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.SocialProfile.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>All pictures that the player can choose; that of the social account comes first.</summary>
public sealed class CredentialsIconSelectionPanel : Component
{
    private const float Width = 910, Height = 316, More = 170, Gap = 14;
    /// <summary>
    /// Six tiles of 138 with five gaps of 14 take 898 of the width of 910.
    /// </summary>
    private const int Columns = 6;

    private readonly AuthButton socialButton;
    private readonly ScrollView scrollRect;
    private readonly SceneObject _icons, _view;
    /// <summary>
    /// Holds the tiles now in the grid, so Clear must empty it together with the grid. Otherwise
    /// Select would mark destroyed tiles.
    /// </summary>
    private readonly Dictionary<int, DavereVuvuvevidoIconDisplayer> iconDisplayersByIds = [];
    private IPlayerCredentialsService _credentials = null!;
    private IPlayerIconService _iconPictures = null!;
    private IAuthService _auth = null!;
    private IConfigDefaultsService _toggles = null!;

    public CredentialsIconSelectionPanel()
    {
        _icons = Group(Width, 0);
        _icons.Add(new LayoutGroup
        {
            Flow = Flow.Grid,
            CellSize = new(DavereVuvuvevidoIconDisplayer.Size),
            Gap = new(Gap),
            Columns = Columns,
            Padding = new(7, 12, 7, 12),
            FitsHeight = true,
        });
        _view = Group(Width, Height, _icons).Top(0);
        // Invisible, but it takes touches, so that a drag can also start in the gaps between the
        // pictures.
        _view.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        _view.Add(new Mask { Radius = 24 });
        scrollRect = _view.Add(new ScrollView { Content = (RectTransform)_icons.Transform });
        Group(Width, Height + More, _view, (socialButton = AuthButton.ForLogin(AuthProviders.Facebook, "Use my Facebook picture")).Bottom(0))
            .With(this);
        socialButton.Source = "social_profile";
    }

    /// <summary>
    /// Raised at each Select, even if the id is the same as before, and so also by Initialize.
    /// </summary>
    public event Action<int>? Selected;

    public int SelectedIconId { get; private set; }

    /// <summary>Below the usual pictures is the button or, once signed in, a row more.</summary>
    public float ShownHeight => socialButton.SceneObject.Active ? Height + More : Placing.RectOf(_view).SizeDelta.Y;

    /// <summary>
    /// The pattern also gives false while there is no service.
    /// </summary>
    private bool IsConnectedToFacebook => _auth is { HasState: true, Provider: AuthProviders.Facebook };

    public void Construct(IPlayerCredentialsService credentials, IPlayerIconService icons, IAuthService auth, IConfigDefaultsService toggles) =>
        (_credentials, _iconPictures, _auth, _toggles) = (credentials, icons, auth, toggles);

    public void Initialize()
    {
        Clear();
        ResetScrollPosition();
        var hasProfile = _credentials.SocialProfileEnabled;
        // Needs an account that isn't connected, while hasPicture needs a connected one. So the
        // button and the higher view never claim the extra 170 together.
        var canSignIn = hasProfile && !IsConnectedToFacebook && _toggles.GetToggle("edit_profile_fb_login");
        var hasPicture = hasProfile && IsConnectedToFacebook && !string.IsNullOrEmpty(_credentials.PlayerAvatarUrl);
        socialButton.SceneObject.Active = canSignIn;
        socialButton.SetIdle();
        // ShownHeight reads this size back, so the popup must measure the panel only after this.
        Placing.RectOf(_view).SizeDelta = new(Width, hasPicture ? Height + More : Height);
        if (hasPicture)
            GenerateIcons([PlayerCredentialsService.SocialImageId], isSelectable: true);
        GenerateIcons(CredentialsUtils.DefaultIconList, isSelectable: true);
        var current = _credentials.GetPlayerIconIdOrAvatarId();
        // The saved picture may have no tile, as the social one is added only if hasPicture. Then
        // the choice falls back to 0.
        Select(iconDisplayersByIds.ContainsKey(current) ? current : 0);
        SignalBus.Get<EditProfilePopupSignal>().Invoke(new(canSignIn ? "Social" : hasPicture ? "ImageUrl" : "None", IsConnectedToFacebook));
    }

    /// <summary>Stops waiting for the answer to a sign-in.</summary>
    public void SetIdle() => socialButton.SetIdle();

    public void GenerateIcons(IEnumerable<int> ids, bool isSelectable)
    {
        foreach (var id in ids)
        {
            var icon = new DavereVuvuvevidoIconDisplayer();
            _icons.Add(icon.Whole);
            icon.Initialize(id, isSelectable, this, _iconPictures);
            // For a repeated id the first tile stays in the dictionary, where Add would throw.
            iconDisplayersByIds.TryAdd(id, icon);
        }
    }

    public void Select(int id)
    {
        // Set before the event, since listeners read the id from this property.
        SelectedIconId = id;
        foreach (var (other, icon) in iconDisplayersByIds)
        {
            if (other == id)
                icon.Select();
            else
                icon.Deselect();
        }
        Selected?.Invoke(id);
    }

    public void Clear()
    {
        // Ends only because DestroyNow removes the child at once. With a delayed removal the count
        // would never fall.
        while (_icons.ChildCount > 0)
            _icons.Child(0).DestroyNow();
        iconDisplayersByIds.Clear();
    }

    public void ResetScrollPosition() => scrollRect.JumpTo(default);
}
