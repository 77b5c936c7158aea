/*
 * Draws one tile of the picture grid: a card with the picture, a golden card and a tick for the
 * selection, and a lock. The panel creates the tile, then calls Initialize to give it an id, its
 * look and its picture. The tile doesn't select itself: a press goes to the panel, which calls
 * Select or Deselect on each tile it knows.
 */
using Nelvora.Engine;
using Quillfen.Nelvora.Common.Common.Service;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>One picture to choose.</summary>
public sealed class DavereVuvuvevidoIconDisplayer : Component
{
    /// <summary>
    /// Also the cell size of the panel's grid.
    /// </summary>
    public const float Size = 138;

    /// <summary>
    /// The icon's alpha of 78 / 255, about 0.31, lets the grey card show through.
    /// </summary>
    private static readonly Color Locked = new(214 / 255f, 214 / 255f, 214 / 255f), LockedIcon = new(185 / 255f, 185 / 255f, 185 / 255f, 78 / 255f);

    private readonly AsyncImage _icon;
    private readonly Image _background;
    private readonly SceneObject _selection, _tick, needSubscriptionImage;
    private CredentialsIconSelectionPanel? _panel;
    private int id;
    private bool isSelectable;

    public DavereVuvuvevidoIconDisplayer()
    {
        // About 102 wide, which leaves some 18 of the card on each side.
        var icon = Group(Size * 0.74f, Size * 0.74f).At(0, 0);
        icon.Add(new Image { KeepsAspect = true });
        _icon = icon.Add(new AsyncImage());
        var card = Card(Sky, Size, Size,
            _selection = Card(Gold, Size, Size).At(0, 0),
            icon,
            _tick = Icon("tick", 52).Corner(System.Numerics.Vector2.One, -11, -11),
            needSubscriptionImage = Icon("lock", 56).Corner(System.Numerics.Vector2.UnitX, 6, 6));
        _background = card.Get<Image>()!;
        Pressable(card, "avatar", OnClick).SceneObject.With(this);
    }

    public void Initialize(int id, bool isSelectable, CredentialsIconSelectionPanel panel, IPlayerIconService icons)
    {
        this.id = id;
        this.isSelectable = isSelectable;
        _panel = panel;
        SceneObject.Name = $"avatar {id}";
        // A tile starts unmarked, and the panel marks the chosen one once the tiles exist.
        Deselect();
        var picture = _icon.SceneObject.Get<Image>()!;
        (_background.Tint, picture.Tint) = isSelectable ? (Color.White, Color.White) : (Locked, LockedIcon);
        // Set in both cases, like the tints and the lock, so that nothing remains from an earlier
        // call.
        _background.IsGrey = !isSelectable;
        picture.IsGrey = !isSelectable;
        needSubscriptionImage.Active = !isSelectable;
        _icon.Load(icons.GetPlayerAvatarAsset(id));
    }

    public void Select() => Mark(true);
    public void Deselect() => Mark(false);

    public void OnClick()
    {
        // The panel has to unmark the previous tile and tell its listeners, so marking only this
        // one would leave two marked.
        if (isSelectable)
            _panel?.Select(id);
    }

    private void Mark(bool isSelected) => (_selection.Active, _tick.Active) = (isSelected, isSelected);
}
