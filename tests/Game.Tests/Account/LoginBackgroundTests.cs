using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Engine.Hosting;
using Brambello.Game.Account.Login;

namespace Brambello.Game.Tests.Account;

public sealed class LoginBackgroundTests : GameTest
{
    [Fact]
    public void The_first_target_has_its_own_chance_and_its_share_of_the_rest()
    {
        Run.Set(new RandomSource(1));
        var select = SceneWorld.AddRoot("select").Add<Orb_Login_RandomUnitSelect>();
        select._vCamera = SceneWorld.AddRoot("camera").Add<VirtualCamera>().Node;
        select._tg = [SceneWorld.AddRoot("a"), SceneWorld.AddRoot("b"), SceneWorld.AddRoot("c")];

        int first = 0;
        for (int i = 0; i < 900; i++)
        {
            select.RndTargetCM();
            if (select._cm!.LookAt == select._tg[0])
                first++;
        }

        Assert.InRange(first, 550, 650);
        Assert.Equal(new Vector3(0, 25, -40), select._vCamera.Position);
    }
}
