using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Computers;

/// <summary>
/// Keeps a player company where nobody else is on the server. They are accounts without a device, and are bound by the same rules as people.
/// There are no timers: what they would have done meanwhile is done before somebody looks.
/// </summary>
public sealed class ComputerPlayers(GameServer server)
{
    private const long Round = 10 * TimeSpan.SecondsPerMinute;

    private readonly Roster roster = new(server);
    private readonly ComputerFriends friends = new(server);
    private readonly ComputerRecruits recruits = new(server);
    private readonly ComputerChat chat = new(server);
    private readonly ComputerRivals rivals = new(server);
    private readonly Routine rounds = new(server, "round", Round);

    public static bool Is(long account) => account < ComputerPlayerTable.KeyLimit;

    /// <summary>The account is about to see its friends.</summary>
    internal void SendHeartsTo(long account) => Act(() => friends.SendHearts(account));

    /// <summary>Somebody is about to see the guild. What nobody sees is left undone, so a request costs the same however many guilds there are.</summary>
    internal void CatchUpIn(long guild) => Act(() =>
    {
        recruits.Apply(guild);
        chat.CatchUp(guild);
    });

    internal void Serve()
    {
        server.Router.BeforeRequest += CatchUp;
        server.Logins.Accepted += (_, reply) => Act(() => friends.Welcome(reply.userKey));
        server.Mailbox.Listing += account => Act(() => SendMailTo(account));
    }

    /// <summary>A refusal that their code doesn't expect is a fault of the server, and no reply to the player whose request brings it to light.</summary>
    private static void Act(Action deed)
    {
        try
        {
            deed();
        }
        catch (Refusal refusal)
        {
            throw new InvalidOperationException("A computer player was refused.", refusal);
        }
    }

    private void CatchUp()
    {
        long lastRound = rounds.LastTime(Routine.World);
        if (rounds.TakeTurns(Routine.World, most: 1, firstTurn: server.Now) is [var turn])
        {
            roster.Enrol();
            roster.ShowUp(turn);
            rivals.Play(lastRound, turn);
        }

        friends.AnswerRequests();
        recruits.ApproveApplicants();
        recruits.FollowInvitations();
    }

    private void SendMailTo(long account)
    {
        long guild = server.Members.GuildOf(account);
        if (guild == 0)
            recruits.Invite(account);
        else
            chat.Help(guild);
    }
}
