using Modules.LiveEvent.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>The player in a frame that can be earned, as others would see it: with a golden name.</summary>
public sealed class FramedPlayer : Component
{
    private const float SmallestWithName = 100, LargestName = 112, WidestName = 400;

    private readonly int _frame;
    private readonly AvatarDisplayer _face;
    private readonly PlayerNameDisplayer _name;
    private IPlayerCredentialsService _credentials = null!;

    /// <param name="size">The size of the whole. A small one has no room for the name.</param>
    /// <param name="frame">One of <see cref="PlayerFrames"/>.</param>
    public FramedPlayer(float size, int frame)
    {
        var hasName = size >= SmallestWithName;
        _frame = frame;
        _face = new(size * (hasName ? 0.7f : 0.84f));
        _name = new(MathF.Min(size * 1.5f, WidestName), Words.At(MathF.Min(size * 0.32f, LargestName)), align: 0);
        Group(size, size, _face.At(0, hasName ? size * 0.12f : 0), _name.At(0, -size * 0.35f)).With(this);
        _name.SceneObject.Active = hasName;
    }

    [Inject]
    public void Inject(IPlayerCredentialsService credentials) => _credentials = credentials;

    /// <summary>For views that arrange both parts themselves.</summary>
    public static void Show(AvatarDisplayer face, PlayerNameDisplayer name, IPlayerCredentialsService? credentials, int frame)
    {
        name.Activate(
            CredentialsUtils.GetPlayerUsername(), isPremium: true, isNelvoPassActive: true,
            isPremiumPass: false, hasSubscription: false, isNelvoPassV2Premium: false);
        face.Initialize(credentials?.GetPlayerIconId() ?? 0, credentials?.GetSocialAvatarUrlToShow(), frame);
    }

    protected override void OnStart() => Show(_face, _name, _credentials, _frame);
}
