/*
 * Tests the accounts of the backend over HTTP, from registration and sign-in to deletion, and how
 * its database survives damage and upgrades. xUnit creates the class anew for each test case, so
 * each has its own server, started before and disposed of after it. A typical test registers a
 * device, logs it in for a player and a token, and sends further requests with Ask. Some stop the
 * server, change its database file and start it again; the file must not be touched while the
 * server runs.
 */
using System.Net;
using System.Runtime.CompilerServices;
using System.Text;
using Microsoft.Data.Sqlite;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class AccountTests : IAsyncLifetime
{
    private readonly TestServer _server = new();

    public Task InitializeAsync() => _server.Start();

    public async Task DisposeAsync() => await _server.DisposeAsync();

    [Fact]
    public async Task AnAccountOutlivesTheServerButNotItsData()
    {
        var device = await _server.Register();
        var (player, token) = await _server.LogIn(device);
        await _server.Stop();
        await _server.Start();
        // The token is compared too: a restart must not force a running game to log in again.
        Assert.Equal((player, token), await _server.LogIn(device));
        Assert.Equal(HttpStatusCode.OK, (await _server.Ask(HttpMethod.Get, $"api/v1/session-probe/{player}", token)).Status);

        await _server.Stop();
        // With the data gone the device is unknown, so its login is refused with 401 and the
        // client has to register again.
        _server.Wipe();
        await _server.Start();
        Assert.Equal(HttpStatusCode.Unauthorized, (await _server.Ask(HttpMethod.Post, "api/v1/users/login", device, "{}")).Status);
        var other = await _server.Register();
        (player, token) = await _server.LogIn(other);
        // The refused deletion must not have removed what the other accounts need.
        await _server.Stop();
        // An account made after the wipe must outlive a restart just as the first one did.
        await _server.Start();
        Assert.Equal((player, token), await _server.LogIn(other));
    }

    [Fact]
    public async Task ASignInFindsThePlayerOnAnotherDevice()
    {
        var (first, second) = (await _server.Register(), await _server.Register());
        var (player, _) = await _server.LogIn(first);
        // A first sign-in keeps the guest's game: the player stays the same and now belongs to
        // anna.
        Assert.Equal(player, (await _server.LogIn(first, "anna")).Player);
        Assert.Equal(player, (await _server.LogIn(second, "anna")).Player);
        // Spaces around a name and its capitals don't count, so this is still anna.
        Assert.Equal(player, (await _server.LogIn(second, " ANNA ")).Player);
        // A name without an account must not take over anna's game, though the device has just
        // played it.
        Assert.NotEqual(player, (await _server.LogIn(second, "ben")).Player);
    }

    /// <summary>Older versions made a new account if only the capital letters differed.</summary>
    [Fact]
    public async Task AccountsThatDifferOnlyInTheirCapitalsKeepTheirOwnGames()
    {
        // Two guests are made first, because the identities must point to existing players. Their
        // rows are written directly, as two sign-ins with these names would lead to one player.
        var players = new[] { (await _server.LogIn()).Player, (await _server.LogIn()).Player };
        foreach (var (name, player) in new[] { "Änne", "änne" }.Zip(players))
            _server.Get<Database>().Run($"insert into identities (provider, subject, player) values ('google', {name}, {player})");
        // The exact spelling wins where it exists.
        foreach (var (name, player) in new[] { "Änne", "änne" }.Zip(players))
            Assert.Equal(player, (await _server.LogIn(null, name)).Player);
        // This spelling matches neither row exactly. Either player will do, but a third one would
        // mean a lost game.
        Assert.Contains((await _server.LogIn(null, "ÄNNE")).Player, players);
    }

    [Fact]
    public async Task SigningOutBringsBackThePreviousPlayer()
    {
        var (home, away) = (await _server.Register(), await _server.Register());
        var (bob, _) = await _server.LogIn(home, "bob");
        // The guest is noted before the device signs in, since signing out must lead back to it.
        var (guest, token) = await _server.LogIn(away);
        // These questions use the guest's token, so they come before the device signs in as bob,
        // which would end that token. A known name gives its progress, here 0, and an unknown one
        // null.
        Assert.Equal(0, await OtherGame("bob"));
        Assert.Null(await OtherGame("nobody yet"));

        Assert.Equal(bob, (await _server.LogIn(away, "bob")).Player);
        // As the game does when a bad line keeps it from signing in again.
        Assert.Equal(bob, (await _server.LogIn(away)).Player);
        await _server.LogIn(away, "carl");
        // Signing out skips both bob and carl and returns to the device's own guest.
        Assert.Equal(guest, await SignOut(away));
        Assert.Equal(guest, (await _server.LogIn(away)).Player);
        // At home bob grew out of the device's own guest, so there is no earlier player to return
        // to.
        Assert.Equal(bob, await SignOut(home));
        // A detour over dora must not change whom the home device belongs to.
        await _server.LogIn(home, "dora");
        await _server.LogIn(home, "bob");
        Assert.Equal(bob, await SignOut(home));

        async Task<int?> OtherGame(string subject) =>
            (int?)(await _server.Ask(
                HttpMethod.Post, $"api/v1/users/{guest}/other-game/google", token, $"{{\"token\":\"test:{subject}\"}}")).Body["progress"];
        async Task<string?> SignOut(string device) =>
            (string?)(await _server.Ask(HttpMethod.Post, "api/v1/users/login", device, "{\"signedOut\":true}")).Body["userId"];
    }

    [Theory]
    [InlineData("google")]
    [InlineData("facebook")]
    public async Task AFirstSignInTakesNoGameAlongThatSomebodyHasSignedOutOf(string provider)
    {
        var device = await _server.Register();
        var (papa, _) = await _server.LogIn(device, "papa");
        // A second provider joins the player who is signed in, so papa stays and no new game
        // begins.
        Assert.Equal((papa, false), await LogIn("/facebook", "papa elsewhere"));
        Assert.Equal((papa, false), await LogIn("", ""));

        // Since papa has signed out, carl is told of a game with progress 0 although he has no
        // account yet. The sign-in below then has to make a new player instead of taking papa's
        // game along.
        Assert.Equal(0, (int?)(await _server.Ask(
            HttpMethod.Post, $"api/v1/users/{papa}/other-game/{provider}",
            (await _server.LogIn(device)).Token, "{\"token\":\"test:carl\"}")).Body["progress"]);
        var (carl, beginsAnew) = await LogIn($"/{provider}", "carl");
        Assert.NotEqual(papa, carl);
        Assert.True(beginsAnew);
        // Papa's game must still be there after carl has played on the device.
        Assert.Equal((papa, false), await LogIn("", ""));

        async Task<(string?, bool)> LogIn(string path, string name)
        {
            // An empty path is the plain login, which here also reports that the player has signed
            // out.
            var request = new JObject { ["token"] = $"test:{name}", ["source"] = "settings", ["signedOut"] = path.Length == 0 };
            var (_, answer) = await _server.Ask(HttpMethod.Post, $"api/v1/users/login{path}", device, $"{request}");
            // An answer without beginsAnew counts as false.
            return ((string?)answer["userId"], (bool?)answer["userData"]?["beginsAnew"] == true);
        }
    }

    [Fact]
    public async Task EachDeviceOfADeletedPlayerLearnsIt()
    {
        var (first, second, borrowed) = (await _server.Register(), await _server.Register(), await _server.Register());
        // The borrowed device gets a guest before it signs in as anna, unlike the second one. That
        // decides below what it learns.
        var ((anna, _), (guest, _)) = (await _server.LogIn(first, "anna"), await _server.LogIn(borrowed));
        await _server.LogIn(second, "anna");
        await _server.LogIn(borrowed, "anna");
        // The deletion is requested with a ticket, as the page does that the player opens.
        _server.Get<AccountBook>().AskToDelete(_server.Get<AccountBook>().DeletionTicket(anna));

        Assert.True(await IsDeleted(first, "google"));
        // Deletes again, as a device does that didn't get the first answer.
        Assert.True(await IsDeleted(second, "google"));
        // The plain login must report the deletion as well, for a game that starts without signing
        // in.
        Assert.True(await IsDeleted(second, ""));
        // The borrowed device has a player of its own to go back to. It is refused for anna, and
        // its plain login leads to its guest.
        Assert.Equal(
            HttpStatusCode.Forbidden,
            (await _server.Ask(HttpMethod.Post, "api/v1/users/login/google", borrowed, "{\"token\":\"test:anna\"}")).Status);
        Assert.Equal(guest, (await _server.LogIn(borrowed)).Player);

        // Without a provider the slash at the end is cut off, which leaves the address of the
        // plain login.
        async Task<bool> IsDeleted(string device, string provider) =>
            (bool)(await _server.Ask(HttpMethod.Post, $"api/v1/users/login/{provider}".TrimEnd('/'), device, "{\"token\":\"test:anna\"}")).Body[
                "deletionInProgress"]!;
    }

    [Fact]
    public async Task ATokenEndsWhenItsDevicePlaysForSomebodyElse()
    {
        var device = await _server.Register();
        var (player, token) = await _server.LogIn(device, "anna");
        // Both players used the same device, so the token given for anna must not work any more
        // once ben plays there.
        await _server.LogIn(device, "ben");
        Assert.Equal(HttpStatusCode.Unauthorized, (await _server.Ask(HttpMethod.Get, $"api/v1/session-probe/{player}", token)).Status);
    }

    [Fact]
    public async Task ADamagedDatabaseIsSetAsideAndOneFromANewerVersionServes()
    {
        await _server.Stop();
        // Without pooling the file is closed together with the connection, so that the server can
        // open it afterwards.
        using (var newer = new SqliteConnection($"Data Source={_server.Data};Pooling=false"))
        {
            newer.Open();
            // The server doesn't know these columns. They may be null, so its own inserts still
            // work without naming them.
            new SqliteCommand("alter table players add column mood text; alter table states add column mood text", newer).ExecuteNonQuery();
        }
        await _server.Start();
        var device = await _server.Register();
        var (player, _) = await _server.LogIn(device);
        Assert.Equal(player, (await _server.LogIn(device)).Player);

        await _server.Stop();
        var whole = await File.ReadAllBytesAsync(_server.Data);
        // Half the file is cut off, which is more than can be repaired. The server must then start
        // with an empty database and keep the damaged file under another name.
        await File.WriteAllBytesAsync(_server.Data, whole[..(whole.Length / 2)]);
        await _server.Start();
        Assert.NotEqual(player, (await _server.LogIn()).Player);
        Assert.Equal(whole.Length / 2, new FileInfo(_server.Data + ".broken").Length);
    }

    /// <summary>Each table has rows already, so a new column must accept existing rows.</summary>
    [Fact]
    public async Task AnOlderDatabaseGetsTheColumnsThatItLacks()
    {
        // The columns of a fresh database are the measure for the upgraded one.
        var columns = Columns();
        await _server.Stop();
        File.Delete(_server.Data);
        using (var older = new SqliteConnection($"Data Source={_server.Data};Pooling=false"))
        {
            older.Open();
            // The name column is dropped in addition to what the older script lacks, so the
            // upgrade has to add it to a filled table.
            new SqliteCommand($"{await File.ReadAllTextAsync("olderDatabase.sql")} alter table players drop column name", older).ExecuteNonQuery();
            // Writes one insert for each table, with a 1 for each of its columns: a table of three
            // gives "values (1,1,1)". The result is run as one script.
            var rows = new SqliteCommand("""
                select group_concat(row, ';') from
                (select 'insert into ' || m.name || ' values (' || group_concat(1) || ')' as row from sqlite_schema m join pragma_table_info(m.name) where m.type = 'table' group by m.name)
                """, older).ExecuteScalar();
            new SqliteCommand($"{rows}", older).ExecuteNonQuery();
        }
        await _server.Start();
        Assert.Equal(columns, Columns());

        // Sorted by name, because a column added later stands at the end of its table while a
        // fresh one may have it elsewhere.
        List<string> Columns() => _server.Get<Database>().Read(
            $"select m.name || '.' || c.name from sqlite_schema m join pragma_table_info(m.name) c where m.type = 'table' order by 1",
            static row => row.GetString(0));
    }

    /// <param name="place">The table, index or text whose page is damaged.</param>
    /// <param name="least">How many of the 500 rewards must be found again at least.</param>
    [Theory]
    [InlineData("happenings", 500)]
    [InlineData("sqlite_autoindex_rewards_1", 500)]
    [InlineData("gift 250", 400)]
    public async Task ADamagedBitCostsNoMoreThanItsPage(string place, int least)
    {
        var device = await _server.Register();
        var (player, _) = await _server.LogIn(device);
        // Sum makes the lazy query run, so all 500 rows are really inserted. The number is passed
        // as text, since the id is read back as a string.
        _server.Get<Database>().Together(() => Enumerable.Range(0, 500).Sum(number =>
            _server.Get<Database>().Run(
                $"insert into rewards (id, player, gifts, source) values ({$"{number}"}, {player}, {$"gift {number}"}, '')")));
        // The file is read only after the stop, when the server no longer writes to it.
        await _server.Stop();
        var data = await File.ReadAllBytesAsync(_server.Data);
        // Changes the first byte of the page, which in a SQLite tree page tells its type. With its
        // lowest bit flipped no valid type remains, so the whole page is unreadable.
        data[await Page() * 4096] ^= 1;
        await File.WriteAllBytesAsync(_server.Data, data);

        await _server.Start();
        Assert.Equal(player, (await _server.LogIn(device)).Player);
        // Damage to another table or to an index must cost no reward, as the rows themselves are
        // intact. Where the page holds rewards, up to 100 may be lost.
        Assert.InRange(
            _server.Get<Database>().Read($"select id from rewards where player = {player}", static row => row.GetString(0)).Count,
            least,
            500);

        async Task<long> Page()
        {
            await using var database = new SqliteConnection($"Data Source={_server.Data};Pooling=false");
            await database.OpenAsync();
            // SQLite counts pages from 1, so root page 3 starts at byte 2 * 4096. If no table or
            // index has this name, the text is searched in the file, and the division turns its
            // offset into a page.
            return (long?)await new SqliteCommand($"select rootpage - 1 from sqlite_schema where name = '{place}'", database).ExecuteScalarAsync()
                ?? data.AsSpan().IndexOf(Encoding.UTF8.GetBytes(place)) / 4096;
        }
    }

    [Theory]
    [InlineData("google", "{\"authCode\":\"test:anna\"}", "")]
    [InlineData("facebook", "test:anna", "anna")]
    public async Task OnlyFacebookGivesThePlayerAName(string provider, string token, string name)
    {
        // JObject escapes the token, which for Google is itself a piece of JSON with quotes in it.
        var (status, answer) = await _server.Ask(
            HttpMethod.Post, $"api/v1/users/login/{provider}", await _server.Register(), new JObject { ["token"] = token }.ToString());
        // Status and name are compared as a pair, so a failure shows both.
        Assert.Equal((HttpStatusCode.OK, name), (status, (string?)answer["userData"]!["socialUserName"]));
    }

    [Fact]
    public async Task ABareSocialIdOpensNoForeignAccount()
    {
        var device = await _server.Register();
        await _server.LogIn(device, "anna");
        // The id alone suffices on the device that has signed in as anna before; a newly
        // registered one gets 403.
        Assert.Equal(HttpStatusCode.OK, await LogInById(device));
        Assert.Equal(HttpStatusCode.Forbidden, await LogInById(await _server.Register()));

        async Task<HttpStatusCode> LogInById(string from) =>
            (await _server.Ask(HttpMethod.Post, "api/v1/users/login/by-id/google", from, "{\"socialId\":\"anna\"}")).Status;
    }

    [Fact]
    public async Task OnlyHisOwnGameOpensThePageThatDeletesAPlayer()
    {
        var device = await _server.Register();
        var (player, token) = await _server.LogIn(device);
        var ticket = (string)(await LogIn())["deletionTicket"]!;
        // The last value is the true ticket with another player's id put in. It shows that the id
        // in a ticket can't be exchanged.
        foreach (var wrong in new[] { "", player, token, ticket + "a", ticket.Replace(player, (await _server.LogIn()).Player) })
            Assert.Equal(HttpStatusCode.Unauthorized, await Delete(wrong));
        // None of the refused attempts may have begun the deletion.
        Assert.False((bool)(await LogIn())["deletionInProgress"]!);

        Assert.Equal(HttpStatusCode.OK, await Delete(ticket));
        Assert.True((bool)(await LogIn())["deletionInProgress"]!);

        async Task<JObject> LogIn() => (await _server.Ask(HttpMethod.Post, "api/v1/users/login", device, "{}")).Body;
        // The body names the right player in each attempt, so the ticket alone decides.
        async Task<HttpStatusCode> Delete(string with) =>
            (await _server.Ask(HttpMethod.Post, $"privacy-request/?ticket={with}", body: new JObject { ["player"] = player }.ToString())).Status;
    }

    [Theory]
    [InlineData("privacy-request/?lang=de", "en", "de", "Konto löschen")]                   // the game tells which language it shows
    [InlineData("hc/jp/requests/new", "", "ja", "ヘルプ")]
    [InlineData("hc/en-us/requests/new", "", "en", "Help")]
    [InlineData("age-check/ticket", "pl, fr-CA;q=0.8, en;q=0.5", "fr", "Quel âge")]         // else the browser does
    [InlineData("age-check/ticket", "zh-Hant-TW", "zh-tw", "歲")]
    [InlineData("age-check/ticket", "pl", "en", "How old are you?")]
    public async Task PagesAreInTheirReadersLanguage(string page, string read, string language, string words)
    {
        using var http = new HttpClient();
        // Languages are tried in the order of preference: pl isn't offered, so fr-CA leads to fr
        // before en. If none fits, the page is in English.
        http.DefaultRequestHeaders.Add("Accept-Language", read);
        // Decoded first, as letters such as ö may be written as entities in the page.
        var text = WebUtility.HtmlDecode(await http.GetStringAsync(new Uri(_server.Address, page)));
        Assert.Contains($"<html lang=\"{language}\"", text);
        Assert.Contains(words, text);
    }

    /// <summary>The page promises to delete everything, and a new table is easily forgotten.</summary>
    [Fact]
    public async Task NothingIsLeftOfADeletedPlayer()
    {
        var (player, _) = await _server.LogIn();
        var database = _server.Get<Database>();
        // Finds the tables with a player column, so a new one is tested without a change here. The
        // columns id, player, gifts give "0,{0},0". The $ stands in until the end, because braces
        // would be read as a hole of this string.
        var tables = database.Read($"""
            select m.name, group_concat(iif(c.name = 'player', '$', '0')) from sqlite_master m join pragma_table_info(m.name) c
            where m.type = 'table' group by m.name having max(c.name = 'player')
            """, static row => (Name: row.GetString(0), Values: row.GetString(1).Replace("$", "{0}")));
        // Each table must take its row, or the check after the removal would prove nothing about
        // it.
        foreach (var (name, values) in tables)
            Assert.Equal(1, database.Run(FormattableStringFactory.Create($"insert into {name} values ({values})", player)));
        _server.Get<AccountBook>().Remove(player);
        // A table's name can't be a parameter, so it goes into the text, while the doubled braces
        // leave {0} for the player.
        Assert.All(
            tables,
            table => Assert.Empty(
                database.Read(FormattableStringFactory.Create($"select 1 from {table.Name} where player = {{0}}", player), static _ => true)));
    }

    /// <summary>Another site could make its own name point to this machine, and then read the answers.</summary>
    [Theory]
    [InlineData("localhost", HttpStatusCode.OK)]
    [InlineData("games.example", HttpStatusCode.BadRequest)]
    public async Task RequestsUnderAnotherHostNameAreRefused(string host, HttpStatusCode expected)
    {
        using var http = new HttpClient();
        // The request still goes to the test server; only the name it claims to be addressed to
        // changes.
        http.DefaultRequestHeaders.Host = host;
        using var answer = await http.GetAsync(_server.Address);
        Assert.Equal(expected, answer.StatusCode);
    }

    [Fact]
    public async Task RefusalsSayWhy()
    {
        // Two players are needed to tell the refusals apart: a missing or altered token gives 401,
        // a valid one of somebody else 403.
        var ((player, token), (_, foreignToken)) = (await _server.LogIn(), await _server.LogIn());
        // The text alone has 5 * 1,048,576 letters, which is beyond what the server accepts as a
        // body.
        var huge = $"{{\"a\":\"{new string('a', 5 << 20)}\"}}";
        foreach (var (method, path, with, body, expected) in new[]
        {
            (HttpMethod.Get, $"api/v1/session-probe/{player}", null, null, HttpStatusCode.Unauthorized),
            (HttpMethod.Get, $"api/v1/session-probe/{player}", token + "a", null, HttpStatusCode.Unauthorized),
            (HttpMethod.Get, $"api/v1/session-probe/{player}", foreignToken, null, HttpStatusCode.Forbidden),
            (HttpMethod.Put, $"api/v1/users/{player}/devices", foreignToken, "{}", HttpStatusCode.Forbidden),
            (HttpMethod.Post, "api/v1/users/login", token, "{}", HttpStatusCode.Unauthorized),
            (HttpMethod.Post, "api/v1/devices", null, "[", HttpStatusCode.BadRequest),
            (HttpMethod.Post, "api/v1/devices", null, huge, HttpStatusCode.RequestEntityTooLarge),
            (HttpMethod.Get, $"api/v1/users/{player}/state/progress/info", token, null, HttpStatusCode.NotFound),
            (HttpMethod.Get, "api/v1/nothing", token, null, HttpStatusCode.NotFound),
        })
        {
            var (status, answer) = await _server.Ask(method, path, with, body);
            // The path stands on both sides so that a failure names the request it belongs to.
            Assert.Equal((path, expected), (path, status));
            // Even an unknown address must be answered in JSON with a type and a message, so a
            // client can read refusals in one way.
            Assert.Equal(JTokenType.String, answer["type"]?.Type);
            Assert.NotEmpty((string)answer["message"]!);
        }
    }
}
