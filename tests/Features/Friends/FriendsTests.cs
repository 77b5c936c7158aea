/*
 * Runs the shared feature tests on the assembly that declares InviteFriendsConst.
 */
using Modules.InviteFriends;

namespace Nelvora.Features.Tests.Friends;

public sealed class FriendsTests() : FeatureTests(typeof(InviteFriendsConst).Assembly);
