namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Why the player is asked.</summary>
public enum AreYouSureReason
{
    OutOfSpace = 0,
    OutOfTime = 1,
    Bomb = 2,
    Quit = 3,
}
