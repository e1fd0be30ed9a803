using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Friends.Rows;

/// <summary>One player in a list of the friends window. A reply may come when its row is long destroyed.</summary>
public abstract class UIScrollItemFriendBase : Component
{
    public AtlasSprite? mSpriteThumbNail;
    public TextureView? mPictureTexture;
    public Label? mLabelUserName, mLabelStage, mLabelTime;
    public Node? mObjNew, mObjGameThumbnail, mObjSnsThumbnail;

    public long mFriendKey { get; private set; }

    protected static FriendManager Friends => FriendManager.Instance;

    public virtual void SetInfo(FriendData player)
    {
        mFriendKey = player.friendKey;
        mSpriteThumbNail.ShowAvatar(player.buddy);
        mLabelUserName.SetText(player.name);
        mLabelStage.ShowStageAfter(player.lastStage);
        mLabelTime.ShowLastSeen(player.lastTime);
        mObjNew.SetActiveSelf(false);
        ShowPicture(Friends.Network.GetFacebookFriendUserData(player.facebook));
    }

    /// <summary>A friend from the social network is shown with the picture from there, anybody else with the avatar.</summary>
    protected void ShowPicture(FacebookFriendData? friend)
    {
        mObjGameThumbnail.SetActiveSelf(friend is null);
        mObjSnsThumbnail.SetActiveSelf(friend is not null);
        if (friend is null)
            return;

        if (friend.texture is not null)
        {
            mPictureTexture.SetTexture(friend.texture);
            return;
        }

        WebManager.Instance.RequestTextureURL2(friend.url, picture =>
        {
            if (picture is null)
                return;
            mPictureTexture.SetTexture(picture);
            Friends.Network.SetFacebookFriendTexture(friend.userId, picture);
        });
    }
}
