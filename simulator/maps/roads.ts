// The named roads of Cotonou, its neighbours and the country, from the motor roads down to the quarters' main streets.
import { readLine, type Point } from './geometry';

/** How a road is drawn and how fast a motorcycle gets on. */
export type Rank = 'highway' | 'trunk' | 'main' | 'local' | 'side';

interface Road {
  name: string;
  rank: Rank;
  points: Point[];
  /** Only these may cross water. */
  bridge?: boolean;
}

const road = (rank: Rank, name: string, points: string): Road => ({ rank, name, points: readLine(points) });
const bridge = (rank: Rank, name: string, points: string): Road => ({ ...road(rank, name, points), bridge: true });

export const ROADS: Road[] = [
  // Cotonou, west of the lagoon
  road(
    'trunk',
    "Avenue de l'Union Européenne",
    '6.3950,2.3390 6.3932,2.3560 6.3900,2.3700 6.3858,2.3835 6.3805,2.3872 6.3754,2.3885 6.3738,2.3970 6.3725,2.4061',
  ),
  road(
    'trunk',
    'Route Inter-États 1',
    '6.3900,2.3700 6.3830,2.3765 6.3752,2.3805 6.3695,2.3872 6.3655,2.3950 6.3622,2.4020 6.3590,2.4075',
  ),
  road(
    'trunk',
    'Boulevard de la Marina',
    '6.3536,2.3935 6.3540,2.4000 6.3530,2.4100 6.3530,2.4200 6.3533,2.4290 6.3546,2.4362 6.3577,2.4392',
  ),
  road('trunk', 'Avenue Jean-Paul II', '6.3590,2.4075 6.3572,2.4170 6.3564,2.4260 6.3566,2.4335 6.3577,2.4392'),
  road('trunk', 'Avenue de la Victoire', '6.3725,2.4061 6.3722,2.4110 6.3716,2.4165'),
  road('trunk', 'Boulevard Saint-Michel', '6.3716,2.4165 6.3708,2.4225 6.3702,2.4276'),
  road('trunk', 'Avenue de la Paix', '6.3702,2.4276 6.3698,2.4320 6.3696,2.4358'),
  road('main', 'Avenue du Canada', '6.3612,2.4040 6.3660,2.4050 6.3725,2.4061'),
  road('main', 'Boulevard des Armées', '6.3725,2.4061 6.3688,2.4125 6.3648,2.4172 6.3608,2.4218'),
  road('main', 'Avenue Steinmetz', '6.3566,2.4335 6.3608,2.4318 6.3655,2.4298 6.3702,2.4276'),
  road('main', 'Avenue Delorme', '6.3590,2.4075 6.3602,2.4140 6.3608,2.4218 6.3608,2.4318 6.3612,2.4382'),
  road('main', 'Avenue Clozel', '6.3533,2.4290 6.3564,2.4290 6.3608,2.4268 6.3655,2.4250 6.3708,2.4225'),
  road('main', 'Avenue Proche', '6.3577,2.4392 6.3612,2.4382 6.3655,2.4368 6.3696,2.4358'),
  road('main', "Rue de l'Ancien Aéroport", '6.3530,2.4075 6.3590,2.4075'),
  road('main', 'Rue des Cocotiers', '6.3540,2.4000 6.3580,2.4012 6.3622,2.4020'),
  road('main', 'Rue de Gbégamey', '6.3622,2.4020 6.3652,2.4080 6.3688,2.4125 6.3716,2.4165'),
  road('main', 'Route de Fifadji', '6.3725,2.4061 6.3790,2.4048 6.3860,2.4036 6.3925,2.4052'),
  road(
    'main',
    'Rue de Mènontin',
    '6.3754,2.3885 6.3812,2.3942 6.3860,2.4036 6.3872,2.4110 6.3862,2.4180 6.3842,2.4250',
  ),
  road('main', 'Avenue de Sainte-Rita', '6.3716,2.4165 6.3790,2.4160 6.3862,2.4180'),
  road('main', 'Rue de Dantokpa', '6.3702,2.4276 6.3765,2.4285 6.3842,2.4250'),
  road('main', 'Rue de Sikècodji', '6.3790,2.4048 6.3788,2.4100 6.3790,2.4160 6.3778,2.4220 6.3765,2.4285'),
  road('main', 'Rue de Vodjè', '6.3695,2.3872 6.3672,2.3960 6.3660,2.4050'),
  road('main', 'Rue de Kouhounou', '6.3752,2.3805 6.3754,2.3885'),
  road('main', "Rue d'Agla", '6.3900,2.3700 6.3822,2.3662 6.3730,2.3640 6.3645,2.3652'),
  road('main', "Route de l'Aéroport", '6.3695,2.3872 6.3668,2.3790 6.3645,2.3652'),
  road('main', 'Rue du Calvaire', '6.3645,2.3652 6.3560,2.3648 6.3482,2.3655'),
  road(
    'main',
    "Route d'Akogbato",
    '6.3645,2.3652 6.3652,2.3530 6.3668,2.3400 6.3690,2.3240 6.3752,2.3080 6.3952,2.3000',
  ),
  road(
    'main',
    'Route des Pêches',
    '6.3540,2.4000 6.3510,2.3950 6.3502,2.3850 6.3490,2.3760 6.3482,2.3655 6.3462,2.3400 6.3418,2.2900 6.3348,2.2000 6.3243,2.0882',
  ),
  road('main', 'Rue de Houéyiho', '6.3752,2.3805 6.3740,2.3720 6.3730,2.3640'),
  road('local', 'Rue de Fiyégnon', '6.3560,2.3648 6.3565,2.3540 6.3575,2.3410 6.3668,2.3400'),
  road('local', 'Rue Toyota', '6.3830,2.3765 6.3858,2.3835'),
  road('local', 'Allée du Marché Dantokpa', '6.3698,2.4332 6.3730,2.4331 6.3778,2.4318'),

  // The three bridges
  bridge('trunk', 'Ancien Pont', '6.3577,2.4392 6.3578,2.4424'),
  bridge('main', 'Pont Konrad Adenauer', '6.3612,2.4382 6.3614,2.4418'),
  bridge('trunk', 'Pont Martin Luther King', '6.3696,2.4358 6.3697,2.4404'),

  // Akpakpa and the road to Porto-Novo
  road(
    'trunk',
    'Route Inter-États 1',
    '6.3578,2.4424 6.3602,2.4480 6.3640,2.4562 6.3662,2.4680 6.3678,2.4850 6.3690,2.5000 6.3712,2.5350 6.3758,2.5700 6.3770,2.6200',
  ),
  road('main', 'Boulevard du Canal', '6.3614,2.4418 6.3622,2.4480 6.3640,2.4562'),
  road('trunk', 'Avenue de Dédokpo', '6.3697,2.4404 6.3706,2.4480 6.3714,2.4565 6.3700,2.4640 6.3662,2.4680'),
  road('main', 'Rue de Sègbèya', '6.3578,2.4588 6.3640,2.4562 6.3714,2.4565 6.3780,2.4562 6.3848,2.4568'),
  road(
    'main',
    'Rue des Pêcheurs',
    '6.3578,2.4424 6.3562,2.4500 6.3578,2.4588 6.3598,2.4750 6.3620,2.5000 6.3690,2.5000',
  ),
  road('main', 'Rue de Kpankpan', '6.3706,2.4480 6.3765,2.4478 6.3832,2.4480'),
  road('main', "Route d'Agblangandan", '6.3690,2.5000 6.3780,2.5030 6.3870,2.5075 6.3935,2.5180'),
  road('main', 'Route de la Lagune', '6.3714,2.4565 6.3755,2.4700 6.3785,2.4860 6.3780,2.5030'),
  road('local', 'Rue du PK 3', '6.3598,2.4750 6.3670,2.4760 6.3768,2.4760'),

  // Godomey and Abomey-Calavi
  road(
    'trunk',
    'Route Inter-États 2',
    '6.3950,2.3390 6.4080,2.3404 6.4225,2.3420 6.4370,2.3448 6.4523,2.3476 6.4700,2.3440 6.5000,2.3330',
  ),
  road('main', 'Rue du Marché de Calavi', '6.4523,2.3476 6.4502,2.3557 6.4488,2.3620 6.4486,2.3690'),
  road('main', "Route d'Arconville", '6.4523,2.3476 6.4505,2.3380 6.4515,2.3260 6.4560,2.3100 6.4640,2.2750'),
  road('main', 'Route de Tankpè', '6.4225,2.3420 6.4222,2.3260 6.4260,2.3120 6.4330,2.2960 6.4180,2.2500'),
  road('main', 'Rue de Togoudo', '6.4222,2.3260 6.4360,2.3265 6.4515,2.3260'),
  road('main', 'Rue de Zogbadjè', '6.4225,2.3420 6.4290,2.3540 6.4400,2.3590 6.4502,2.3557'),
  road('main', 'Route de Womey', '6.3950,2.3390 6.4040,2.3260 6.4130,2.3130 6.4260,2.3120'),
  road('main', 'Rue de Godomey Gare', '6.3950,2.3390 6.3860,2.3400 6.3770,2.3420 6.3652,2.3530'),
  road('local', 'Rue de Djadjo', '6.3932,2.3560 6.4010,2.3570 6.4080,2.3540 6.4080,2.3404'),
  road('local', 'Rue de Cocotomey', '6.4040,2.3260 6.4000,2.3130 6.3952,2.3000'),
  road('local', 'Rue de Kpota', '6.4700,2.3440 6.4680,2.3570 6.4600,2.3650 6.4486,2.3690'),
  road('local', 'Rue de la Mairie', '6.4370,2.3448 6.4385,2.3520 6.4400,2.3590'),

  // Porto-Novo and Sèmè-Podji
  road('trunk', 'Route de Porto-Novo', '6.3770,2.6200 6.4000,2.6215 6.4300,2.6232 6.4572,2.6262'),
  bridge('trunk', 'Pont de Porto-Novo', '6.4572,2.6262 6.4698,2.6268'),
  road(
    'main',
    'Boulevard Lagunaire',
    '6.4765,2.5985 6.4712,2.6080 6.4700,2.6180 6.4698,2.6268 6.4705,2.6380 6.4728,2.6470',
  ),
  road(
    'main',
    'Boulevard Extérieur',
    '6.4728,2.6470 6.4850,2.6492 6.4980,2.6420 6.5060,2.6255 6.4990,2.6080 6.4880,2.5990 6.4765,2.5985',
  ),
  road('trunk', 'Avenue Victor Ballot', '6.4698,2.6268 6.4800,2.6262 6.4900,2.6248 6.5060,2.6255'),
  road('main', 'Avenue Liotard', '6.4765,2.5985 6.4790,2.6120 6.4800,2.6262 6.4818,2.6380 6.4850,2.6492'),
  road('main', 'Rue de Tokpota', '6.4880,2.5990 6.4890,2.6120 6.4900,2.6248 6.4915,2.6350 6.4980,2.6420'),
  road('main', "Route d'Adjarra", '6.4980,2.6420 6.5130,2.6520 6.5300,2.6640'),

  // Ouidah
  road(
    'trunk',
    'Route Inter-États 1',
    '6.3950,2.3390 6.3965,2.3200 6.3952,2.3000 6.3930,2.2700 6.3850,2.2100 6.3755,2.1500 6.3685,2.0900',
  ),
  road('main', 'Rue du Général Dodds', '6.3685,2.0900 6.3632,2.0862 6.3585,2.0858'),
  road('main', 'Route des Esclaves', '6.3585,2.0858 6.3480,2.0868 6.3358,2.0879'),
  bridge('main', 'Route des Esclaves', '6.3358,2.0879 6.3318,2.0881'),
  road('main', 'Route des Esclaves', '6.3318,2.0881 6.3243,2.0882'),
  road('main', 'Rue de la Basilique', '6.3640,2.0770 6.3632,2.0862 6.3628,2.0950'),
  bridge('main', 'Pont de Togbin', '6.3522,2.2700 6.3432,2.2702'),
  road('main', 'Route de Togbin', '6.3930,2.2700 6.3720,2.2705 6.3522,2.2700'),
  road('main', 'Route de Togbin', '6.3432,2.2702 6.3402,2.2700'),

  // Bohicon and Abomey
  road('trunk', 'Route Inter-États 2', '7.1500,2.0760 7.1780,2.0670 7.2060,2.0640'),
  road('trunk', "Route d'Abomey", '7.1780,2.0670 7.1800,2.0350 7.1829,1.9912'),
  road('main', 'Rue de la Gare', '7.1755,2.0560 7.1780,2.0670 7.1770,2.0800'),
  road('main', 'Avenue des Palais', '7.1829,1.9912 7.1900,1.9930 7.1980,1.9920'),

  // Parakou
  road('trunk', 'Route Inter-États 2', '9.3050,2.6240 9.3372,2.6303 9.3700,2.6380'),
  road('main', 'Route de Transa', '9.3372,2.6303 9.3400,2.6150 9.3440,2.6000'),
  road('main', 'Rue du Marché Arzèkè', '9.3372,2.6303 9.3410,2.6420 9.3480,2.6560'),
  road(
    'main',
    'Boulevard Périphérique',
    '9.3050,2.6240 9.3160,2.6450 9.3410,2.6420 9.3560,2.6340 9.3550,2.6160 9.3400,2.6150 9.3180,2.6120 9.3050,2.6240',
  ),

  // From town to town
  road('highway', 'Route Inter-États 1', '6.3770,2.6200 6.3800,2.6700 6.3830,2.7180'),
  road(
    'highway',
    'Route Inter-États 1',
    '6.3685,2.0900 6.3790,2.0200 6.4000,1.9400 6.4076,1.8816 6.3500,1.8350 6.2870,1.8200 6.2700,1.7200 6.2390,1.6300',
  ),
  road(
    'highway',
    'Route Inter-États 2',
    '6.5000,2.3330 6.5600,2.2850 6.6655,2.1514 6.7667,2.1667 6.9300,2.1500 7.1500,2.0760',
  ),
  road(
    'highway',
    'Route Inter-États 2',
    '7.2060,2.0640 7.4000,2.1100 7.5900,2.1900 7.7500,2.1833 7.9736,2.2400 8.0342,2.4700 8.4600,2.5200 8.8865,2.5975 9.3050,2.6240',
  ),
  road(
    'highway',
    'Route Inter-États 2',
    '9.3700,2.6380 9.8608,2.7181 10.2283,2.6633 10.7000,2.8400 11.1342,2.9386 11.8680,3.3833',
  ),
  road(
    'highway',
    'Route Inter-États 3',
    '7.7500,2.1833 7.9281,1.9756 8.4167,1.8833 9.0167,1.6667 9.7085,1.6660 10.3042,1.3796 10.6212,1.2644 11.0300,0.9700',
  ),
  road('highway', 'Route Inter-États 6', '9.3440,2.6000 9.4500,2.3000 9.7085,1.6660'),
  road('highway', 'Route de Pobè', '6.5060,2.6255 6.6000,2.6550 6.7362,2.6587 6.9801,2.6649 7.3633,2.5998'),
  road(
    'highway',
    'Route de Lokossa',
    '7.1829,1.9912 7.0500,1.8200 6.9333,1.6900 6.7992,1.7840 6.6387,1.7167 6.4076,1.8816',
  ),
];

/** Crossings that one drives round. */
export const ROUNDABOUTS: Point[] = readLine(
  '6.3725,2.4061 6.3590,2.4075 6.3716,2.4165 6.3950,2.3390 6.3754,2.3885 6.5060,2.6255',
);
