/*
 * Checks the queue of unsent WebSocket messages: how they are numbered, what is written to disk,
 * and what a later run or a new session makes of them. Start opens a game on the test's folder, so
 * two fixtures one after the other stand for the last run and the current one. Messages get their
 * number from the delivery service when they are sent, or from SetMessageIndex where a test writes
 * the saved buffer itself. Sessions begin, resume or are reset by signals.
 */
using Core.Signal;
using Nelvora.Core.Signals;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Message;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Signals;

namespace Nelvora.Game.Tests.Network;

public sealed class DeliveryTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("nelvora").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private sealed class Endless
    {
        /// <summary>
        /// Leads back to the object itself, so a serializer that follows it never reaches an end.
        /// </summary>
        public Endless Self => this;
    }

    /// <summary>Otherwise it would break every connection on which it is sent.</summary>
    [Fact]
    public void AMessageThatCantBeSerializedIsntQueued()
    {
        using var game = new NetworkFixture(new Uri("http://127.0.0.1:1/"), _folder);
        var delivery = game.Get<IWebSocketDeliveryGuaranteeService>();
        delivery.Send(Message("endless", new Endless()));
        var changing = new List<int> { 1 };
        delivery.Send(Message("list", changing));
        // Changed after sending. The expected text still has [1], so the payload has to be fixed
        // at the time of Send.
        changing.Add(2);
        var queued = Assert.Single(delivery.GetBuffer());
        // The refused message must not use up a number either: the list is the first to be queued
        // and has the index 1.
        Assert.Equal("""{"topic":"list","action":"a","payload":[1],"metadata":{"profile_version":"","msg_index":"1"}}""",
            WebSocketFrames.WebSocketRequestMessageToJson(queued));
    }

    [Theory]
    [InlineData("t,other.a", "t6 other7 now8 now9 <- 2")]
    [InlineData("", "now6 now7 <- 0")]
    public void MessagesOfTheLastRunComeFirst(string whitelist, string expected)
    {
        using (var last = Start(whitelist))
        {
            var saved = new List<WebSocketRequestMessage>();
            foreach (var topic in (string[])["t", "t", "t", "other", "lost"])
            {
                saved.Add(Message(topic, 1));
                // The message is already in the list when it is counted, so the numbers run from 4
                // to 8: t4, t5, t6, other7, lost8.
                saved[^1].SetMessageIndex(saved.Count + 3);
            }
            last.Complete(last.Get<IOfflineBufferSaveLoad>().SaveBufferAsync(saved));
            last.Get<IOfflineBufferSaveLoad>().SaveSessionId("session");
        }
        using var game = Start(whitelist);
        var queue = new Queue<WebSocketRequestMessage>([Message("now", 1), Message("now", 1)]);
        queue.First().SetMessageIndex(1);
        queue.Last().SetMessageIndex(2);
        // Numbers up to 5 are done with, so t4 and t5 go, and lost8 goes because its topic is not
        // in the whitelist. The new messages are numbered after what is kept, as 8 and 9, or
        // directly after 5 if nothing is.
        game.Get<IOfflineBufferProvider>().PopulateQueueWithOfflineBuffer(queue, 5);
        var kept = queue.Count(message => message.Topic != "now");
        Assert.Equal(expected, $"{string.Join(' ', queue.Select(message => message.Topic + message.MessageIndex))} <- {kept}");
    }

    [Fact]
    public void ATextThatLooksLikeADateIsSentAsItWas()
    {
        // The offset is the delicate part: a JSON reader that takes the text for a date may write
        // it back in another form.
        var payload = new Dictionary<string, string> { ["bought"] = "2027-01-01T09:30:00.000+05:30" };
        using var game = Start("");
        var file = game.Get<IOfflineBufferSaveLoad>();
        var message = Message("gift", payload);
        message.SetMessageIndex(1);
        game.Complete(file.SaveBufferAsync([message]));
        // What was loaded is saved again, so the text has made the way through the file twice when
        // it is compared.
        game.Complete(file.SaveBufferAsync(game.Complete(file.LoadBufferAsync())!));
        Assert.Contains(payload["bought"], WebSocketFrames.WebSocketRequestMessageToJson(game.Complete(file.LoadBufferAsync())![0]));
    }

    /// <summary>The backend has received more messages than the device had saved, so the numbers start again.</summary>
    [Fact]
    public void UnsentMessagesAreSentInTheNewSession()
    {
        using var game = Start("");
        var delivery = game.Get<IWebSocketDeliveryGuaranteeService>();
        foreach (var topic in (string[])["gift", "friends"])
            delivery.Send(Message(topic, 1));
        // With this reason the waiting messages stay in the queue as 1 and 2, and the next one
        // follows as 3.
        SignalBus.Get<WebSocketResetSessionSignal>().Invoke("offlineBufferMsgMismatch");
        delivery.Send(Message("later", 1));
        Assert.Equal(["gift1", "friends2", "later3"], delivery.GetBuffer().Select(static message => message.Topic + message.MessageIndex));
    }

    /// <summary>The game may be killed before anything else is sent.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WaitingMessagesAreSavedAgainWhenAConnectionBegins(bool isSessionResumed)
    {
        using (var last = Start("gift"))
        {
            var gift = Message("gift", 1);
            gift.SetMessageIndex(4);
            last.Complete(last.Get<IOfflineBufferSaveLoad>().SaveBufferAsync([gift]));
            last.Get<IOfflineBufferSaveLoad>().SaveSessionId("session");
        }
        using var game = Start("gift");
        game.Get<IWebSocketDeliveryGuaranteeService>().Send(Message("friends", 1));
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        if (isSessionResumed)
        {
            // The backend has received up to 3, so the saved gift with number 4 is still unsent
            // and stays ahead of the new message.
            SignalBus.Get<OfflineBufferStateMessageReceivedSignal>().Invoke(3);
            Assert.True(IsKept());
            game.Complete(game.Get<BufferStorageManager>().Written());
        }
        else
        {
            // This session is a new one, so the gift of the last run is dropped and only the
            // message of this run remains. The second reset comes once the file is there, and the
            // file has to be there after it as well.
            SignalBus.Get<WebSocketResetSessionSignal>().Invoke("backendError");
            game.Until(IsKept);
            SignalBus.Get<WebSocketResetSessionSignal>().Invoke("backendError");
        }
        game.Until(IsKept);
        Assert.Equal(
            isSessionResumed ? ["gift", "friends"] : ["friends"],
            game.Complete(game.Get<IOfflineBufferSaveLoad>().LoadBufferAsync())!.Select(static message => message.Topic));

        // Tells only that the file exists. What is in it is compared at the end of the test.
        bool IsKept() => game.Get<IFileSystem>().FileExists("OfflineBuffer.json", TargetDirectory.PersistentDataPath);
    }

    /// <summary>
    /// The folder is the same each time, which is how a second game finds what the first one saved.
    /// The first has to be disposed before the second starts.
    /// </summary>
    private NetworkFixture Start(string whitelist) =>
        new(
            new Uri("http://127.0.0.1:1/"), _folder, new() { ["enable_offline_buffer_v2"] = true },
            new() { ["offline_buffer_whitelist"] = whitelist });

    private static WebSocketRequestMessage Message(string topic, object payload) => new(topic, "a", payload, "", null);
}
