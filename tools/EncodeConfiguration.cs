#:project ../src/GameCore/GameCore.csproj
#:property PublishAot=false

// Adds encoded copies to the configuration of a published game. Publishing runs this with the configuration's folder.
using Tarrowind.GameCore;
using Tarrowind.GameCore.Backend;
using Tarrowind.GameCore.Features.VornFiles;

var backend = new GCConfig().Vorn.Configuration;
VornFilesFeature.Encode(args[0], backend with { Salt = new Deployment().VornSalt });
