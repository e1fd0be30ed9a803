using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Net;

namespace Brambello.Game.Tests.Net;

public sealed class CertPublicKeyTests
{
    [Fact]
    public void Only_the_configured_key_is_accepted_in_either_case()
    {
        using RSA key = RSA.Create(2048), otherKey = RSA.Create(2048);
        using X509Certificate2 own = Certificate(key), other = Certificate(otherKey);
        using var run = new Run().Enter();
        var configuration = new GameConfiguration();
        Run.Set(configuration);
        Assert.False(CertPublicKey.ValidateCertificate(own));

        configuration.mCertPublicKey = Convert.ToHexStringLower(key.ExportRSAPublicKey());
        Assert.True(CertPublicKey.ValidateCertificate(own));
        Assert.False(CertPublicKey.ValidateCertificate(other));
    }

    private static X509Certificate2 Certificate(RSA key) =>
        new CertificateRequest("CN=play.example.org", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(1));
}
