using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Particles;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Sounds;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.InviteFriends.View;

/// <summary>The face of a friend who has joined. It appears, and flies to where it counts.</summary>
public sealed class InviteFriendsAvatarComponent : Component
{
    private const float Size = 168;

    private readonly AvatarDisplayer _avatarImage = new(Size);
    private readonly SceneObject _face, _end = Group(0, 0).At(0, 0);
    private readonly ParticleSystem _burst = Sparkles(420);

    public InviteFriendsAvatarComponent()
    {
        _end.Add(_burst);
        Group(Size, Size, _face = _avatarImage.At(0, 0).SceneObject.Off(), _end).With(this);
    }

    /// <summary>The backend reports that somebody has joined, but not who.</summary>
    public void ShowSomebody() => _avatarImage.Initialize(CredentialsUtils.RandomizeIconId(), null, frameIndex: 0);

    /// <param name="goal">Relative to the face's own place.</param>
    /// <param name="secondsToSee">The time before it starts to fly.</param>
    /// <param name="hasBurst">True for sparkles at the goal. With many faces, not every one has them.</param>
    /// <param name="token">Cancelled when the popup closes.</param>
    public async Task PlayScenarioAsync(Vector2 goal, float secondsToSee, bool hasBurst, CancellationToken token)
    {
        _face.Active = true;
        SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, isLooping: false);
        await Pop(_face).Execute();
        await Wait.Seconds(secondsToSee, token);
        Fade(_face, 0.3f, seconds: 0.45f, from: 1).Execute().Forget();
        await Shift(_face, goal.X, goal.Y, seconds: 0.45f).Execute();
        _face.Active = false;
        if (!hasBurst || !this.Alive())
            return;
        _end.At(goal.X, goal.Y);
        _burst.Play();
    }
}
