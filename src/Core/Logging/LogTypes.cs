/*
 * Holds the log kinds and the message object that CoreLogger filters by kind and passes to its
 * listeners.
 */
using Logger.Types;

namespace Logger.Types
{
    /// <summary>
    /// Each value is a bit of its own, so kinds can be combined: Error and Exception together are
    /// 17, and 17 &amp; 1 finds Error in it. CoreLogger starts with 31, the sum of all five.
    /// </summary>
    [Flags]
    public enum ELogType
    {
        Error = 1,
        Assert = 2,
        Warning = 4,
        Log = 8,
        Exception = 16,
    }
}

namespace Logger.Utils
{
    public static class FlagExtensions
    {
        /// <summary>Whether both have at least one flag in common.</summary>
        public static bool ContainsFlag(this ELogType left, ELogType right) => (left & right) != 0;
    }
}

namespace Logger.Models
{
    /// <summary>Structured extras of a message.</summary>
    public class PayloadBase;

    public sealed class LogMessageData
    {
        public LogMessageData(string message, string? tag, ELogType logType, string? stacktrace, PayloadBase? payload) =>
            (Message, Tag, LogType, Stacktrace, Payload) = (message, tag, logType, stacktrace, payload);

        /// <summary>
        /// Names the calling place and leaves Stacktrace null, while the other constructor leaves
        /// the caller's fields null.
        /// </summary>
        public LogMessageData(
            string message, string? tag, ELogType logType, string? callerFilePath, string? callerMemberName, PayloadBase? payload) =>
            (Message, Tag, LogType, CallerFilePath, CallerMemberName, Payload) = (message, tag, logType, callerFilePath, callerMemberName, payload);

        public string Message { get; }
        public string? Tag { get; }
        public ELogType LogType { get; }
        public string? Stacktrace { get; }
        public string? CallerFilePath { get; }
        public string? CallerMemberName { get; }
        public PayloadBase? Payload { get; }
    }
}
