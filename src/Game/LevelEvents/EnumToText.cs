/*
 * Maps two enums to fixed texts, one switch for each. Like cases differ in wording, such as
 * "bomb_went_off" and "bomb_exploded", so the methods can't replace each other.
 */
using Quillfen.Nelvora.AreYouSureV2.Runtime;
namespace Core.Event;

/// <summary>Reasons as analytics name them.</summary>
public static class EnumToText
{
    /// <summary>
    /// `TIMESISUP` has no line of its own and takes the default.
    /// </summary>
    public static string FailReasonToText(FailReason failReason) => failReason switch
    {
        FailReason.STACKOVERSHOOT => "out_of_space",
        FailReason.RESTART => "restart",
        FailReason.BOMB => "bomb_went_off",
        FailReason.QUIT => "quit",
        _ => "out_of_time",
    };

    /// <summary>
    /// `OutOfSpace` falls through to the empty text.
    /// </summary>
    public static string AreYouSureReasonToText(AreYouSureReason failReason) => failReason switch
    {
        AreYouSureReason.OutOfTime => "time_ran_out",
        AreYouSureReason.Bomb => "bomb_exploded",
        AreYouSureReason.Quit => "user_exit",
        _ => "",
    };
}
