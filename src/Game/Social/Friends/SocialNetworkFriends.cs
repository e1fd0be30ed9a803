using System.Globalization;
using System.Text.Json;
using Brambello.Engine.Drawing;

namespace Brambello.Game.Social.Friends;

/// <summary>A friend of the player in the social network.</summary>
public sealed record FacebookFriendData(long userId, string nickName, string url)
{
    /// <summary>The profile picture, once it was downloaded.</summary>
    public Texture? texture { get; set; }
}

/// <summary>The player's friends in the social network, as they were last fetched.</summary>
public sealed class SocialNetworkFriends
{
    private const string FriendsQuery = "/me/friends?fields=id,name,picture";

    private List<FacebookFriendData> mListFacebookFriend = [], mListFacebookFriendWrapping = [];

    /// <summary>Queries the network and passes on its reply, which is null after an error. It is unset on a desktop, where nobody is signed in.</summary>
    public Action<string, Action<string?>>? Query { get; set; }

    public void GetFacebookFriends(Action<bool> callback)
    {
        if (Query is null)
            callback(false);
        else
            Query(FriendsQuery, answer => callback(answer is not null && ParseFacebookFriendsData(answer)));
    }

    /// <summary>Returns false for a reply that holds no list; the friends then stay as they were.</summary>
    public bool ParseFacebookFriendsData(string text)
    {
        try
        {
            using var answer = JsonDocument.Parse(text);
            if (Member(answer.RootElement, "data") is not { ValueKind: JsonValueKind.Array } friends)
                return false;
            mListFacebookFriend = [.. friends.EnumerateArray().Select(Read).Where(static friend => friend.userId > 0)];
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>Picks those who can be asked: they are no friends in the game yet, and have not invited the player.</summary>
    public void SetFacebookListWrapping()
    {
        var game = FriendManager.Instance;
        var known = game.mListFriend.Concat(game.mListInvite).Select(static player => player.facebook).ToHashSet();
        mListFacebookFriendWrapping = mListFacebookFriend.FindAll(friend => !known.Contains(friend.userId));
    }

    public List<FacebookFriendData> GetFacebookFriend() => mListFacebookFriendWrapping;

    public FacebookFriendData? GetFacebookFriendUserData(long userId) => mListFacebookFriend.Find(friend => friend.userId == userId);

    public void SetFacebookFriendTexture(long userId, Texture picture) => GetFacebookFriendUserData(userId)?.texture = picture;

    private static FacebookFriendData Read(JsonElement friend)
    {
        long userId = long.TryParse(Member(friend, "id").ToString(), CultureInfo.InvariantCulture, out long id) ? id : 0;
        return new(userId, Member(friend, "name").ToString(), Member(friend, "picture", "data", "url").ToString());
    }

    /// <summary>A missing member is an element whose text is empty.</summary>
    private static JsonElement Member(JsonElement element, params ReadOnlySpan<string> path)
    {
        foreach (string name in path)
            if (element.ValueKind != JsonValueKind.Object || !element.TryGetProperty(name, out element))
                return default;
        return element;
    }
}
