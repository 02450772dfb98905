using System.Net;
using System.Net.Http;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;

namespace Velmor.EndToEnd.Tests;

public sealed class BrokenVillageTests : IslandGame
{
    [Fact]
    public void Support_hears_of_a_building_that_cannot_stand_and_the_others_stand()
    {
        var (address, support) = (ServiceAddresses.GameServer, new Support());
        ServiceAddresses.GameServer = "http://support.test/";
        ReportSender.AnswerWith(support);
        try
        {
            int standing = BuildingsController.spawnedBuildings.Count;
            LoadBulkUserDataNew.bulkData!.Village.buildings.Values.First().id = 1999;
            Enter();
            Assert.Equal(standing - 1, BuildingsController.spawnedBuildings.Count);
            Assert.Contains("Building 1999 cannot stand", Assert.Single(support.Letters));
        }
        finally
        {
            ServiceAddresses.GameServer = address;
        }
    }

    private sealed class Support : HttpMessageHandler
    {
        public List<string> Letters { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled)
        {
            if (request.RequestUri!.AbsolutePath.EndsWith(ReportSender.Support, StringComparison.Ordinal))
                Letters.Add(await request.Content!.ReadAsStringAsync(cancelled));
            return new(HttpStatusCode.OK) { Content = new StringContent("{}") };
        }
    }
}
