using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Http;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Watching;

namespace Nelvora.Backend.Sockets;

/// <summary>
/// Processes each message of a session once and in order, however often the connection breaks. The changes that a message makes, the reply and the
/// number of the last message are stored together, before anything is acknowledged.
/// </summary>
internal sealed class PostOffice(
    Database database, SessionBook sessions, SocketLines lines, Journal journal, ErrorBook errors, TimeProvider clock, IEnumerable<Topic> topics)
{
    private readonly Dictionary<string, Topic> _topics = topics.ToDictionary(topic => topic.Name);

    public async Task Serve(HttpContext context)
    {
        var caller = context.Caller();
        if (!context.WebSockets.IsWebSocketRequest)
            throw Refusal.Malformed("This is a web socket.");
        if (context.Request.Headers["X-Session-Id"].ToString() is not { Length: > 0 and <= 100 } session)
            throw Refusal.Malformed("\"X-Session-Id\" must name the session.");
        var received = sessions.Open(caller, session, context.Request.Headers["X-New-Session"] == "true");
        using var socket = await context.WebSockets.AcceptWebSocketAsync(context.WebSockets.WebSocketRequestedProtocols.FirstOrDefault());
        var line = new SocketLine(socket, caller, session, clock, journal);
        lines.Add(line);
        try
        {
            line.Send(Frame.Resume(received));
            lines.Welcome(line);
            await line.Run(text => Receive(line, text), context.RequestAborted);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException)
        {
            // The connection is broken.
        }
        finally
        {
            lines.Remove(line);
        }
    }

    private void Receive(SocketLine line, string text)
    {
        try
        {
            var letter = Letter.Parse(text);
            journal.Write(line.Player, isIncoming: true, $"{letter.Topic}/{letter.Action}", text);
            if (letter.Number > line.LastTaken)
            {
                foreach (var frame in database.Together(() => Take(line, letter)))
                    line.Send(frame);
                line.LastTaken = letter.Number;
            }
            // Not the number of messages that the session has received in all, since the answers to the rest still come over this connection.
            line.Send(Frame.Acknowledge(line.LastTaken));
        }
        catch (Refusal refusal)
        {
            line.Send(Frame.Error(refusal.Type, refusal.Message));
        }
    }

    private List<Frame> Take(SocketLine line, Letter letter)
    {
        if (line.IsCut || sessions.Received(line.Player, line.Session) is not { } received)
            throw new OperationCanceledException("The session goes on over another line, or has ended with its player.");
        if (line.LastTaken == 0)
            sessions.Forget(line, letter.Number);
        if (letter.Number <= received)
            return sessions.Answers(line, letter.Number);
        if (letter.Number > received + 1 && received != SessionBook.Unknown)
            throw new OperationCanceledException("A letter was lost on the way; a new line brings it again.");
        var frames = (letter.Request == null ? null : sessions.Reply(line.Player, letter.Request)) ?? Handle(line.Caller, letter);
        sessions.Advance(line, letter, frames);
        return frames;
    }

    private List<Frame> Handle(Caller caller, Letter letter)
    {
        var call = new Call(caller, letter);
        try
        {
            if (_topics.TryGetValue(letter.Topic, out var topic))
                database.Together(() =>
                {
                    topic.Receive(call);
                    return true;
                });
            return call.Finish();
        }
        catch (Exception e) when (!Database.MayPass(e))
        {
            if (e is not Refusal)
                errors.Note(letter.Topic, e);
            // The message would fail in the same way each time, so it isn't tried again. The client stops listening
            // after an error, so the reply comes first.
            return [
                .. letter.Request == null ? [] : new[] { Frame.Reply(letter.Request, payload: null) },
                Frame.Error("Other", $"{letter.Topic}/{letter.Action}: {e.Message}")];
        }
    }
}
