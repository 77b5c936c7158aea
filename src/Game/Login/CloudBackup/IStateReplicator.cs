using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.States;

/// <summary>Brings the player's progress from the backend at the start, and back to it during play.</summary>
public interface IStateReplicator
{
    /// <summary>When this device last took over the player's states, as the backend counts. Nothing where the device doesn't keep it.</summary>
    int? Turn { get; }

    void HandleSocialLogin(LoginProgressInfo loginProgressInfo, int playerProgress, out bool restartRequired);

    /// <summary>Runs once, after the profile was fetched.</summary>
    Task<bool> PullState(LoginProgressInfo loginProgressInfo, int playerProgress);

    /// <summary>
    /// Sends everything that the backend lacks; called before another player signs in on this device. Returns false when the
    /// backend can't be reached or refuses the data.
    /// </summary>
    Task<bool> SendRest();
}
