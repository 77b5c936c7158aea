using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Five runners come towards the viewer. The player is far ahead.</summary>
public sealed class RaceStart : Component
{
    private const float OwnHeight = 760, OthersHeight = 470;

    /// <summary>The animal that replaces a competitor who looks like the player.</summary>
    private const int Substitute = 8;

    private static readonly int[] Icons = [3, 5, 7, 9];

    private readonly RaceCharacterView _own = new(0, OwnHeight);
    private readonly List<RaceCharacterView> _others = [];

    public RaceStart()
    {
        // The outer ones are farther away.
        var field = Group(0, 0, RaceTrack.From(RacePopupView.TrackStart)).With(this);
        foreach (var (color, x, ground) in ((int, float, float)[])[(1, -400, 250), (2, 410, 250), (3, -316, 116), (4, 326, 116)])
        {
            var runner = RaceCharacterView.Of(color, Icons[color - 1], OthersHeight);
            _others.Add(runner.Get<RaceCharacterView>()!);
            field.Add(Running(runner, OthersHeight, x, MomentGround + ground));
        }
        field.Add(Running(_own, OwnHeight, 0, MomentGround - 20));
        field.Add(YouTag(76).At(0, MomentGround + OwnHeight + 60));
        _own.SetScore(1);
        Show(null);
    }

    /// <param name="player">The player as others see them. Without a chosen picture, it is the first one.</param>
    public void Show(PlayerUIInfoData? player)
    {
        var own = player?.IconID ?? 0;
        _own.Show(own, player?.SocialAvatarUrl);
        foreach (var (icon, other) in Icons.Zip(_others))
            other.Show(icon == own ? Substitute : icon, "");
    }

    private static SceneObject Running(SceneObject runner, float height, float x, float ground) =>
        Group(height, height, GroundShadow(height * 0.6f).Bottom(-height * 0.08f), runner.At(0, 0)).At(x, ground + height / 2);
}
