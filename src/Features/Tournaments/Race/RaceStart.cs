using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Five runners at the start of a race; the first is the player, as on the track.</summary>
public sealed class RaceStart : Component
{
    private const int Runners = 5, Own = 0;

    private readonly RaceCharacterView _own = new(0, 270);

    public RaceStart(float width, float height)
    {
        const float shapeOfMeadow = 1182 / 930f;
        var meadow = Group(width, width * shapeOfMeadow);
        meadow.Add(new Image { Sprite = Picture("raceMeadow") });
        var lane = width / Runners;
        var strip = Group(width, height, meadow.Top(0), RaceLeaderboardView.Line(width).Top(0)).Bottom(0);
        strip.Add(new Mask { Radius = 60 });
        var start = Group(width, height, strip).Stays().With(this);
        for (var place = 0; place < Runners; place++)
        {
            var runner = place == Own ? _own.SceneObject : RaceCharacterView.Of(place, 2 * place + 1);
            start.Add(GroundShadow(130).Bottom(24, (place - Runners / 2) * lane)).Add(runner.Bottom(place == Own ? 40 : 50, (place - Runners / 2) * lane));
        }
        start.Add(YouTag().Bottom(316, -Runners / 2 * lane));
        _own.SceneObject.Add(new Floating(height: 12, seconds: 0.5f, swing: 4));
        Show(null);
    }

    /// <param name="player">How others see him; until he has chosen a picture, it is the first one.</param>
    public void Show(PlayerUIInfoData? player) => _own.Show(player?.IconID ?? 0, player?.SocialAvatarUrl);
}
