/*
 * Sets up the request pipeline and connects addresses to the services that answer them. Map
 * installs the middleware, then registers the routes, leaving groups of them to the private Map
 * methods, WatchRoutes and PlayerPages. A typical player route checks the token through Owner or
 * Caller, reads the body, calls one service and sends JSON. Handlers signal errors by throwing a
 * Refusal, which Answers.Frame turns into the answer. The handlers keep no state here; it lives in
 * the services.
 */
using System.Globalization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Content;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Rewards;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Http;

/// <summary>Everything that can be asked by HTTP.</summary>
internal static class Routes
{
    public static void Map(WebApplication web)
    {
        // Frame must be the first middleware, since whatever is added before it would run without
        // its origin check, its form of refusals and its error notes.
        web.Use(Answers.Frame);
        // Without this before the endpoints, a request to /socket would not be recognised as a
        // WebSocket request.
        web.UseWebSockets();
        // PhysicalFileProvider demands an absolute path and an existing folder, hence GetFullPath
        // and the check. The check runs once at start, so a folder created later is served only
        // after a restart.
        if (web.Services.GetRequiredService<BackendOptions>() is { ContentFolder: var folder } && Directory.Exists(folder))
            web.UseStaticFiles(new StaticFileOptions { FileProvider = new PhysicalFileProvider(Path.GetFullPath(folder)) });
        // The fonts are stored beside the game. A server without them shows its pages in the reader's own fonts.
        if (Path.Combine(AppContext.BaseDirectory, "fonts") is var fonts && Directory.Exists(fonts))
            web.UseStaticFiles(new StaticFileOptions { FileProvider = new PhysicalFileProvider(fonts), RequestPath = "/fonts" });
        MapLogins(web);
        MapPlayers(web);
        MapConfigurations(web);
        WatchRoutes.Map(web);
        web.MapGet("/client-liveness-probe", () => "");
        web.MapGet("/api/v1/client/config", context => context.Answer(context.RequestServices.GetRequiredService<ConfigDesk>().BeforeLogin));
        PlayerPages.Map(web);
        // The addresses repeat the scheme and host of the request, so the game stays with the
        // server name by which it came. A request over HTTPS gets "wss" for its socket, any other
        // "ws".
        web.MapGet("/config.json", context => context.Answer(new JObject
        {
            ["remoteLoggerUrl"] = $"{context.Request.Scheme}://{context.Request.Host}",
            ["webSocketUrl"] = $"{(context.Request.IsHttps ? "wss" : "ws")}://{context.Request.Host}/socket",
            ["apiGatewayUrl"] = $"{context.Request.Scheme}://{context.Request.Host}/",
        }));
        web.MapGet("/socket", context => context.RequestServices.GetRequiredService<PostOffice>().Serve(context));
        web.MapGet("/bundles/{file}", context => context.RequestServices.GetRequiredService<ContentShelf>().Serve(context));
        web.MapGet("/pictures/{file}", context => context.RequestServices.GetRequiredService<ContentShelf>().Serve(context));
        web.MapGet("/", StatusPage.Show);
        web.MapGet("/favicon.ico", StatusPage.ShowIcon);
        web.MapPost("/rewards", GiveReward);
        web.MapGet("/gifts", context => context.Answer(context.RequestServices.GetRequiredService<GiftList>().ToJson()));
        web.MapGet(
            "/configuration-values",
            context => context.Answer(context.RequestServices.GetRequiredService<ConfigDesk>().Search(context.Request.Query["search"].ToString())));
        web.MapPost("/configuration-values", ChangeConfiguration);
        web.MapPost("/events", ChangeEvent);
        web.MapPost("/friends", ChangeFriends);
        web.MapPost("/clock", MoveClock);
    }

    private static void MapLogins(IEndpointRouteBuilder web)
    {
        // A new device has no token yet, so this route asks for none. The text that Register
        // returns goes back as the device's token.
        web.MapPost("/api/v1/devices", async context => await context.Answer(context.Device(context.Accounts().Register(await context.Body()))));
        // Arguments are evaluated from left to right, so Owner refuses a stranger before the body
        // is read.
        web.MapPut("/api/v1/users/{id}/devices", async context =>
            await context.Answer(context.Device(context.Accounts().Update(context.Owner(), await context.Body()))));
        // Only a JSON true counts as signed out; a missing value, null or the text "true" counts
        // as false.
        web.MapPost("/api/v1/users/login", async context =>
            await context.Welcome(
                context.Accounts().LogIn(context.Token(), hasSignedOut: (await context.Body())["signedOut"] is JValue { Value: true })));
        web.MapPost("/api/v1/users/login/{provider}", async context =>
        {
            // Two tokens are at work here: the one in the header belongs to this backend, the one
            // in the body to the outside provider.
            var (body, provider) = (await context.Body(), context.Part("provider"));
            var isAsked = body["source"] is JValue { Value: string };
            var caller = context.Accounts().LogIn(context.Token(), provider, body.Text("token"), isAsked);
            // The push needs the player that LogIn returns, so it can't come earlier. It is made
            // only if the body has a text as "source" and the provider is exactly "facebook".
            if (isAsked && provider == "facebook")
                context.RequestServices.GetRequiredService<InviteDesk>().PushToInviterOf(caller.Player);
            await context.Welcome(caller);
        });
        web.MapPost("/api/v1/users/login/by-id/{provider}", async context =>
            await context.Welcome(context.Accounts().LogInById(context.Token(), context.Part("provider"), (await context.Body()).Text("socialId"))));
    }

    /// <summary>
    /// Most of these routes carry the player in the path. Owner compares it with the token's player
    /// and throws if they differ, so it must be called even where its result isn't needed.
    /// </summary>
    private static void MapPlayers(IEndpointRouteBuilder web)
    {
        web.MapPost("/api/v1/users/{id}/other-game/{provider}", async context =>
        {
            var (accounts, caller, provider, token) =
                (context.Accounts(), context.Owner(), context.Part("provider"), (await context.Body()).Text("token"));
            // If there is no other player, "progress" is still sent, as a JSON null.
            var other = accounts.PlayerInsteadOf(caller, provider, token);
            await context.Answer(new JObject
            {
                ["progress"] = other == null ? null : context.RequestServices.GetRequiredService<StateShelf>().Level(other),
            });
        });
        web.MapGet("/api/v1/session-probe/{id}", context =>
        {
            // The check is the whole purpose: a good token gets an empty 200, any other a refusal.
            context.Owner();
            return Task.CompletedTask;
        });
        web.MapPost("/api/v1/users/{id}/liveops/activate", async context =>
        {
            var desk = context.RequestServices.GetRequiredService<EventDesk>();
            await context.Answer(desk.Activate(context.Owner().Player, (await context.Body()).Text("eventId")));
        });
        // The path names no player, so Caller is enough, and the token alone decides whose
        // leaderboard is shown.
        web.MapGet("/api/v1/leaderboard/{country}", context =>
            context.Answer(context.RequestServices.GetRequiredService<LeaderboardDesk>().For(context.Caller().Player, context.Part("country"))));
        web.MapPost("/api/v1/users/{id}/nelvomasters/clear-corrupted-data/silent", async context =>
        {
            // The backend stores no journeys, so there is nothing to repair.
            context.Owner();
            // Read only for its checks: a body that isn't a JSON object is refused, though nothing
            // in it is used.
            await context.Body();
            await context.Answer([]);
        });
        web.MapPost("/api/v1/users/{id}/exchange/convert", ConvertToDollars);
        web.MapGet("/api/v1/users/{id}/age-status", context =>
            context.Answer(
                new JObject { ["url"] = context.RequestServices.GetRequiredService<AgeDesk>().PageFor(context.Owner().Player, context.Server()) }));
        web.MapPost("/api/v1/users/{id}/age-status", async context =>
        {
            context.RequestServices.GetRequiredService<AgeDesk>().Keep(context.Owner().Player, (await context.Body()).Text("status"));
            await context.Answer([]);
        });
        web.MapPost("/cheats-api/v1/users/{id}/cards-generation/xp", async context =>
        {
            context.Owner();
            await context.Answer(CardPacks.WorthOf(await context.Body(), context.RequestServices.GetRequiredService<EventDesk>()));
        });
        web.MapDelete("/cheats-api/users/{id}/user", context =>
        {
            // Owner is evaluated before Remove is called, so a refusal leaves the account
            // untouched.
            context.Accounts().Remove(context.Owner().Player);
            return Task.CompletedTask;
        });
        // Both versions of the address share one handler, so a change to EaseLevel reaches both.
        web.MapPost("/api/v1/users/{id}/dlb/calculate", EaseLevel);
        web.MapPost("/api/v1/users/{id}/dlb/calculate-v2", EaseLevel);
        // Progress is kept by name; the one document of older games was never written here.
        web.MapGet("/api/v1/users/{id}/state/progress", NoDocument);
        web.MapGet("/api/v1/users/{id}/state/progress/info", NoDocument);
    }

    private static void MapConfigurations(IEndpointRouteBuilder web)
    {
        web.MapPost("/api/v1/users/{id}/client-config/assign-config-version", async context =>
        {
            context.Owner();
            await context.Body();
            var desk = context.RequestServices.GetRequiredService<ConfigDesk>();
            // The login answer sends the same ChangedAt as "changeTimestamp", so the two agree
            // unless the configuration changes in between.
            await context.Answer(
                new JObject { ["configVersion"] = desk.Version, ["sendSimulateDiff"] = false, ["profileTimestamp"] = desk.ChangedAt });
        });
        web.MapGet("/api/v1/users/client-config/get-config", context =>
        {
            context.Caller();
            context.Response.ContentType = "application/json; charset=utf-8";
            // The document is already text, while Answer takes a JObject. Writing it directly
            // saves parsing, but the content type has to be set by hand.
            return context.Response.WriteAsync(context.RequestServices.GetRequiredService<ConfigDesk>().Document, context.RequestAborted);
        });
        web.MapPost("/api/v1/users/{id}/client-config/get-sticky-config", async context =>
        {
            context.Owner();
            // This is null if the body has no "activatedSections", and ConfigFor receives it as it
            // is.
            var begun = (await context.Body())["activatedSections"];
            await context.Answer(new JObject { ["gameConfig"] = context.RequestServices.GetRequiredService<WeeklyEvents>().ConfigFor(begun) });
        });
    }

    /// <summary>
    /// Amounts come and go as texts; a JSON number as "revenue" is refused by Text. The currency
    /// may be in any case. "eur" with "2.50" gives 2.50 * 1.1 = 2.75, and "GBP" with "10" gives
    /// "13.00". An unknown currency is refused before the revenue is looked at.
    /// </summary>
    private static async Task ConvertToDollars(HttpContext context)
    {
        context.Owner();
        var body = await context.Body();
        var rate = body.Text("currency").ToUpperInvariant() switch
        {
            "USD" => 1,
            "EUR" => 1.1m,
            "GBP" => 1.3m,
            var other => throw Refusal.Malformed($"Nobody knows what {other} is worth."),
        };
        // The invariant culture makes the point the decimal sign, whatever the server's own
        // settings are.
        var revenue = decimal.TryParse(body.Text("revenue"), CultureInfo.InvariantCulture, out var amount)
            ? amount
            : throw Refusal.Malformed("\"revenue\" must be a number.");
        await context.Answer(new JObject { ["convertedRevenue"] = (revenue * rate).ToString("0.00", CultureInfo.InvariantCulture) });
    }

    /// <summary>
    /// Number accepts only whole numbers that fit an int, so a missing value, a text or 2.5 is
    /// refused before Easing is asked.
    /// </summary>
    private static async Task EaseLevel(HttpContext context)
    {
        context.Owner();
        var body = await context.Body();
        await context.Answer(
            new JObject { ["dlb"] = Easing.For(body.Number("levelIndex"), 1, body.Number("attemptNumber")), ["dlbSettings"] = Easing.Settings });
    }

    private static async Task GiveReward(HttpContext context)
    {
        var body = await context.Body();
        // Missing gifts, or gifts that aren't an array, count as an empty list.
        var gifts = body["gifts"] as JArray ?? [];
        // Check returns nothing that is used here, so it can stop a gift only by throwing, and
        // must therefore come before Give.
        context.RequestServices.GetRequiredService<GiftList>().Check(gifts);
        context.RequestServices.GetRequiredService<RewardDesk>().Give(
            body.Text("player"), body["source"] as JObject ?? new JObject { ["type"] = "mass-comp" }, gifts);
        await context.Answer([]);
    }

    private static async Task ChangeEvent(HttpContext context)
    {
        var body = await context.Body();
        var name = body.Text("name");
        context.RequestServices.GetRequiredService<EventDesk>().Change(name, body.Text("action"));
        // Looked up after Change, so that the answer tells the new start. First throws if the
        // calendar has no entry of this name; an entry without an event gives a null start.
        var now = context.RequestServices.GetRequiredService<EventCalendar>().All.First(entry => entry.Name == name).Event;
        await context.Answer(new JObject { ["start"] = now?.Start.ToUnixTimeMilliseconds() });
    }

    private static async Task ChangeFriends(HttpContext context)
    {
        var (body, gifts, friends) =
            (await context.Body(), context.RequestServices.GetRequiredService<GiftDesk>(), context.RequestServices.GetRequiredService<FriendBook>());
        // Each action needs a "player" in the body, even "sendToAll", which makes no use of it.
        var player = context.Accounts().Known(body.Text("player"));
        switch (body.Text("action"))
        {
            case "join":
                // Invite comes first, since the two pushes would otherwise go out before the
                // player has the new friend.
                friends.Invite(player);
                context.RequestServices.GetRequiredService<EventDesk>().PushPartnerships(player);
                context.RequestServices.GetRequiredService<InviteDesk>().PushTrack(player);
                break;
            case "send": gifts.SendFrom(friends.FirstOf(player), player); break;
            case "sendToAll": gifts.SendToAll(); break;
            default: throw Refusal.Malformed("there is no such action.");
        }
        await context.Answer([]);
    }

    private static async Task MoveClock(HttpContext context)
    {
        var seconds = (await context.Body()).Number("seconds");
        // Zero and negative steps are refused, and so is any step if the registered TimeProvider
        // isn't a MovableClock.
        if (seconds <= 0 || context.RequestServices.GetRequiredService<TimeProvider>() is not MovableClock clock)
            throw Refusal.Malformed("This clock only goes forwards, if it can be moved at all.");
        // Answers.Frame reads the time when the response starts, which is after this step, so
        // x-server-time already shows the moved clock here.
        clock.Move(TimeSpan.FromSeconds(seconds));
        await context.Answer([]);
    }

    private static async Task ChangeConfiguration(HttpContext context)
    {
        var body = await context.Body();
        // The value may be JSON of any kind and is passed on unconverted. A missing one arrives as
        // null, an explicit JSON null as a JValue.
        context.RequestServices.GetRequiredService<ConfigDesk>().Change(body.Text("path"), body["value"]);
        await context.Answer([]);
    }

    /// <summary>
    /// Owner goes first, so that a wrong token gets its own refusal and not this 404. The type
    /// "DataNotFound" sets the answer apart from the "Other" that Frame gives for unknown
    /// addresses.
    /// </summary>
    private static Task NoDocument(HttpContext context)
    {
        context.Owner();
        throw new Refusal(404, "DataNotFound", "Nothing is kept of this player in one document.");
    }
}
