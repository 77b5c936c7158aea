using Levels;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The goals of the won level appear once more, in their landscape.</summary>
internal sealed class WonLevelPicture : Component
{
    /// <summary>
    /// The height of the things with their hole, and the distance of their middle from the picture's. The ribbon above hangs into the picture.
    /// </summary>
    private const float ThingsHeight = 500, ThingsMiddle = -86, Ribbon = 54, LargestScale = 1.1f;

    /// <summary>How far the land below the horizon is empty. Further down there are bushes and toys, which the picture's edge would cut.</summary>
    private const float BareLand = 205;

    private readonly RisingThings _things = new(share: 0.57f);
    private GladPair? _friends;
    private IHoleGameController _level = null!;
    private IHoleGameConfiguration _items = null!;
    private IContentBlockBackgroundController _scenery = null!;

    public WonLevelPicture() => Group(0, 0).With(this);

    public SceneObject Hole => _things.Mouth;

    [Inject]
    public void Construct(IHoleGameController level, IHoleGameConfiguration items, IContentBlockBackgroundController scenery) =>
        (_level, _items, _scenery) = (level, items, scenery);

    /// <param name="star">The star that has just landed.</param>
    public void Cheer(int star) => _friends?.Cheer(star);

    public void Show(float height, int stars)
    {
        // The lobby still shows where the level was, also after an area's last one.
        var place = (_scenery.RTLAnimationView as ContentBlockBackgroundView)?.Look ?? IslandLook.Garden;
        var scale = Math.Min((height - Ribbon) / ThingsHeight, LargestScale);
        SceneObject.Add(AreaLand(place, height, Glow(height * 1.4f).At(0, 0), horizon: MathF.Max(0.5f, 1 - BareLand / height)).Top(0));
        SceneObject.Add(_things.SceneObject.Top(height / 2 + Ribbon / 2 + ThingsMiddle * scale));
        _things.Transform.LocalScale = new(scale);
        _things.SceneObject.Add((_friends = new GladPair(stars)).SceneObject);
        // The friends jump behind the hovering things.
        _friends.SceneObject.SiblingIndex = _things.Mouth.SiblingIndex + 1;
        _things.Show(
            _level.CurrentLevelState?.IsBonusLevel == true
                ? [Picture("coinPile"), Picture("coin"), Picture("coin")]
                : _items.PicturesOf(_level.CurrentLevelLayout?.Goals ?? []));
    }
}
